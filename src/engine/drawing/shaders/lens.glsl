// How scenery fades towards the edges of the picture, like in a photograph.
vec2 fromLensMiddle(vec2 place)
{
    return (place - vec2(.5, .47)) / vec2(.4375, .5556);
}

float lensShade(vec2 place)
{
    return 1 - .35 * smoothstep(.2, 1.3, length(fromLensMiddle(place)) - .7);
}
