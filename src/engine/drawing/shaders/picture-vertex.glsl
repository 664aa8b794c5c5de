#version 330
// Rectangles over a picture, without any data but their places: left, bottom, right, top.
uniform vec4 areas[128];
out vec2 place;

void main()
{
    vec4 area = areas[gl_VertexID / 6];
    int corner = gl_VertexID % 6;
    bool isRight = corner == 1 || corner == 2 || corner == 4;
    bool isUpper = corner == 2 || corner == 4 || corner == 5;
    place = vec2(isRight ? area.z : area.x, isUpper ? area.w : area.y);
    gl_Position = vec4(place * 2 - 1, 0, 1);
}
