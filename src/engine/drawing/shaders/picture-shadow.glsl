#version 330
// Turns the white outline of a figure into a soft dark spot.
in vec2 place;
out vec4 pixel;
uniform sampler2D source;
uniform vec2 size;

void main()
{
    float sum = 0, all = 0;
    for (int y = -4; y <= 4; y++)
    {
        for (int x = -4; x <= 4; x++)
        {
            float weight = exp(-float(x * x + y * y) / 9);
            sum += weight * texture(source, place + vec2(x, y) / size).r;
            all += weight;
        }
    }

    pixel = vec4(0, 0, 0, sum / all * .62);
}
