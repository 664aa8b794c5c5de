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
#ifdef FOG
    float far = distance(eye, worldPoint);
    float linear = (far - fogShape.z) / max(fogShape.w - fogShape.z, 1e-4);
    float thick = fogShape.y == 0 ? linear : 1 - exp(-pow(far * fogShape.x, fogShape.y));
    light = mix(light, fogColour.rgb * fogColour.rgb, clamp(thick, 0, 1) * fogColour.a);
#endif
    return sqrt(light * (1 + light * .11) / (1 + light * .62));
}

#if defined(OLD_PICTURE)
// While the camera moves, scenery wears the picture drawn from where the camera last stood.
#include "lens"
uniform sampler2D picture;
uniform vec4 pictureViewProjection[4];
uniform vec2 pictureSize;

void run()
{
    vec4 point = vec4(worldPoint, 1);
    vec3 seen = vec3(dot(pictureViewProjection[0], point), dot(pictureViewProjection[1], point), dot(pictureViewProjection[3], point));
    pixel = vec4(texture(picture, seen.xy / seen.z * .5 + .5).rgb * lensShade(gl_FragCoord.xy / pictureSize), 1);
}
#elif defined(LIVE_SCENERY)
#include "lens"
uniform vec2 pictureSize;

void run()
{
    pixel = vec4(fragment().rgb * lensShade(gl_FragCoord.xy / pictureSize), 1);
}
#else
void run()
{
    pixel = fragment();
}
#endif
