in vec3 modelPoint; // in the mesh's own space
in vec3 worldPoint;
in vec3 worldNormal;
in vec4 paint; // the corners' colour as seen on a screen; alpha is the gloss
in vec2 texturePoint;

out vec4 pixel;

vec4 fragment();

// From amounts of light to what a screen shows: fog, then a soft shoulder for the brightest parts.
vec3 toScreen(vec3 light)
{
    if (fogColour.a > 0)
    {
        float far = distance(eye, worldPoint);
        float linear = (far - fogShape.z) / max(fogShape.w - fogShape.z, 1e-4);
        float thick = fogShape.y == 0 ? linear : 1 - exp(-pow(far * fogShape.x, fogShape.y));
        light = mix(light, fogColour.rgb * fogColour.rgb, clamp(thick, 0, 1) * fogColour.a);
    }

    return sqrt(light * (1 + light * .11) / (1 + light * .62));
}

#ifdef FROM_PICTURE
// While the camera moves, scenery shows the picture drawn from where the camera last stood.
uniform sampler2D picture;
uniform vec4 pictureViewProjection[4];

bool isInPicture(out vec3 colour)
{
    vec4 point = vec4(worldPoint, 1);
    vec3 seen = vec3(dot(pictureViewProjection[0], point), dot(pictureViewProjection[1], point), dot(pictureViewProjection[3], point));
    vec2 place = seen.xy / seen.z;
    colour = texture(picture, place * .5 + .5).rgb;
    return seen.z > 0 && max(abs(place.x), abs(place.y)) < 1;
}
#endif

void run()
{
#ifdef FROM_PICTURE
    vec3 colour;
    if (isInPicture(colour))
    {
        pixel = vec4(colour, 1);
        return;
    }
#endif
    pixel = fragment();
}
