#version 330
// Softens stair-stepped edges: where the brightness jumps, it blends along the edge.
in vec2 place;
out vec4 pixel;
uniform sampler2D source;
uniform vec2 size;

float brightness(vec3 colour)
{
    return dot(colour, vec3(.3, .59, .11));
}

void main()
{
    vec2 step = 1 / size;
    vec3 middle = texture(source, place).rgb;
    float nw = brightness(texture(source, place + vec2(-.5, .5) * step).rgb);
    float ne = brightness(texture(source, place + vec2(.5, .5) * step).rgb);
    float sw = brightness(texture(source, place + vec2(-.5, -.5) * step).rgb);
    float se = brightness(texture(source, place + vec2(.5, -.5) * step).rgb);
    float own = brightness(middle);
    float darkest = min(own, min(min(nw, ne), min(sw, se)));
    float brightest = max(own, max(max(nw, ne), max(sw, se)));
    if (brightest - darkest < max(.04, brightest * .10))
    {
        pixel = vec4(middle, 1);
        return;
    }

    vec2 along = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
    float stretch = 1 / (min(abs(along.x), abs(along.y)) + max((nw + ne + sw + se) * .03, .008));
    along = clamp(along * stretch, -6, 6) * step;
    vec3 near = .5 * (texture(source, place - along / 6).rgb + texture(source, place + along / 6).rgb);
    vec3 far = near * .5 + .25 * (texture(source, place - along * .5).rgb + texture(source, place + along * .5).rgb);
    float found = brightness(far);
    pixel = vec4(found < darkest || found > brightest ? near : far, 1);
}
