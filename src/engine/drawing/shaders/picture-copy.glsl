#version 330
in vec2 place;
out vec4 pixel;
uniform sampler2D source;
uniform float weight; // for a running average, with blending on

void main()
{
    pixel = vec4(texture(source, place).rgb, weight);
}
