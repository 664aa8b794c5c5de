#version 330
// Finishes the scenery like a photograph: sharp in the middle, softer and darker towards the edges.
in vec2 place;
out vec4 pixel;
uniform sampler2D source;
uniform vec2 size;

void main()
{
    vec2 outwards = (place - vec2(.5, .47)) / vec2(.4375, .5556);
    float softness = smoothstep(0., .75, length(outwards) - .93) * size.y / 160;
    vec3 sum = vec3(0);
    for (int i = 0; i < 32; i++)
    {
        float turn = float(i) * 2.399963;
        sum += texture(source, place + vec2(cos(turn), sin(turn)) * sqrt((float(i) + .5) / 32) * softness / size).rgb;
    }

    pixel = vec4(sum / 32 * (1 - .35 * smoothstep(.2, 1.3, length(outwards) - .7)), 1);
}
