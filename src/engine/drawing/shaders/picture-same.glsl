#version 330
// The same pixels, for a picture of the same size.
out vec4 pixel;
uniform sampler2D source;

void main()
{
    pixel = vec4(texelFetch(source, ivec2(gl_FragCoord.xy), 0).rgb, 1);
}
