#version 330
// Softens stair-stepped edges: where the brightness jumps, it blends along the edge.
in vec2 place;
out vec4 pixel;
uniform sampler2D source;
uniform vec2 size;

vec3 colourAt(ivec2 point)
{
    return texelFetch(source, point, 0).rgb;
}

float brightness(vec3 colour)
{
    return dot(colour, vec3(.3, .59, .11));
}

void main()
{
    ivec2 here = ivec2(place * size);
    vec3 middle = colourAt(here);
    float nw = brightness(colourAt(here + ivec2(-1, 1)));
    float ne = brightness(colourAt(here + ivec2(1, 1)));
    float sw = brightness(colourAt(here + ivec2(-1, -1)));
    float se = brightness(colourAt(here + ivec2(1, -1)));
    float own = brightness(middle);
    float darkest = min(own, min(min(nw, ne), min(sw, se)));
    float brightest = max(own, max(max(nw, ne), max(sw, se)));

    vec2 along = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
    float stretch = 1 / (min(abs(along.x), abs(along.y)) + max((nw + ne + sw + se) * .03, .008));
    along = clamp(along * stretch, -6, 6) / size;
    vec3 blended = .5 * (texture(source, place - along / 4).rgb + texture(source, place + along / 4).rgb);
    pixel = vec4(brightest - darkest < max(.04, brightest * .10) ? middle : blended, 1);
}
