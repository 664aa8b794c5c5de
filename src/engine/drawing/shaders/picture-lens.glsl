#version 330
#include "lens"
// Finishes the scenery like a photograph: sharp in the middle, softer and darker towards the edges.
in vec2 place;
out vec4 pixel;
uniform sampler2D source;
uniform vec2 size;

void main()
{
    float softness = smoothstep(0., .75, length(fromLensMiddle(place)) - .93) * size.y / 160;
    vec3 sum = vec3(0);
    for (int i = 0; i < 32; i++)
    {
        float turn = float(i) * 2.399963;
        sum += texture(source, place + vec2(cos(turn), sin(turn)) * sqrt((float(i) + .5) / 32) * softness / size).rgb;
    }

    pixel = vec4(sum / 32 * lensShade(place), 1);
}
