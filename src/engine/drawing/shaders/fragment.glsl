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

#include "lens"
#ifdef LIVE_SCENERY
// While the camera moves, scenery shows the picture drawn from where the camera last stood, as far as that
// reaches. What is drawn live gets the same dark edges as a finished picture.
uniform sampler2D picture;
uniform vec4 pictureViewProjection[4];
uniform float pictureWeight; // 0 while there is no fitting picture
uniform vec2 pictureSize;

vec4 oldPicture()
{
    vec4 point = vec4(worldPoint, 1);
    vec3 seen = vec3(dot(pictureViewProjection[0], point), dot(pictureViewProjection[1], point), dot(pictureViewProjection[3], point));
    vec2 place = seen.xy / seen.z;
    float isInside = seen.z > 0 ? 1 - smoothstep(.97, .99, max(abs(place.x), abs(place.y))) : 0.;
    return vec4(texture(picture, place * .5 + .5).rgb, isInside * pictureWeight);
}

void run()
{
    vec4 old = oldPicture();
    vec3 colour = old.a < 1 ? mix(fragment().rgb, old.rgb, old.a) : old.rgb;
    pixel = vec4(colour * lensShade(gl_FragCoord.xy / pictureSize), 1);
}
#else
void run()
{
    pixel = fragment();
}
#endif
