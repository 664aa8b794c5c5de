#version 330
// All of a picture, moved a little; its edges go on where nothing is left.
in vec2 place;
out vec4 pixel;
uniform sampler2D source;
uniform vec4 way[2];

void main()
{
    pixel = vec4(texture(source, vec2(dot(way[0].xyz, vec3(place, 1)), dot(way[1].xyz, vec3(place, 1)))).rgb, 1);
}
