#version 330
// A picture of the same size, clear parts and all.
out vec4 pixel;
uniform sampler2D source;

void main()
{
    pixel = texelFetch(source, ivec2(gl_FragCoord.xy), 0);
}
