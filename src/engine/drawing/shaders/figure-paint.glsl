// What all looks of a figure share: its paint, and the light that falls on it.
uniform vec4 _TeamColor = vec4(0.23, 0.47, 0.85, 1);
uniform vec4 _StarColor = vec4(0.75, 0.48, 0.28, 1);

// White enamel and rims take the colours of the side and of the stars.
vec4 painted(vec4 paint)
{
    if (paint.a > .95) return vec4(paint.rgb * _TeamColor.rgb, .65);
    if (paint.a > .85) return vec4(paint.rgb * _StarColor.rgb, .8);
    return paint;
}

vec3 lit(vec3 base, vec3 normal)
{
    return base * (mix(groundColour, skyColour, normal.y * .5 + .5) + sunColour * max(dot(normal, towardsSun) * .8 + .2, 0));
}
