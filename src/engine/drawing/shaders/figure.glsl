// Painted figures: glazed porcelain, cloth and metal under a warm sun, with a light rim.
#include "figure-paint"
uniform vec4 _MainColor = vec4(1, 1, 1, 1);
uniform vec4 _RimColor = vec4(0.95, 0.72, 0.48, 1);
uniform float _PaintedTo = 100; // the height to which the model is painted; above it is bare wood

#pragma vertex
void vertex(inout vec3 point, inout vec3 normal, inout vec4 paint)
{
    paint = painted(paint);
    paint.rgb *= _MainColor.rgb;

    // A little of the paint's light and dark stays, so that eyes show.
    vec3 wood = vec3(.88, .71, .52) * (.62 + .4 * dot(paint.rgb, vec3(.3, .59, .11)));
    paint = mix(paint, vec4(wood, 0), smoothstep(0, .05, modelPoint.y - _PaintedTo));
}

#pragma fragment
vec4 fragment()
{
    vec3 normal = normalize(worldNormal);
    vec3 toEye = normalize(eye - worldPoint);
    vec3 mirrored = reflect(-toEye, normal);
    vec3 base = paint.rgb * paint.rgb;
    float gloss = paint.a;
    float metal = step(.75, gloss);

    float spot = max(dot(normal, normalize(towardsSun + toEye)), 0);
    spot *= spot; spot *= spot; spot *= spot;
    float broadSpot = spot;
    spot *= spot; spot *= spot; spot *= spot;
    float edge = 1 - max(dot(normal, toEye), 0);
    edge *= edge * edge * edge;
    float sky = smoothstep(-.1, .9, mirrored.y);

    vec3 light = lit(base, normal);
    light *= 1 - metal * (.55 - .55 * smoothstep(-.05, .75, mirrored.y));
    light += mix(vec3(1), base, metal) * (spot * gloss * 1.5 + broadSpot * (.10 * gloss + .45 * metal) + sky * (edge * .6 * gloss + metal * .45));
    light += _RimColor.rgb * edge * (.25 + .45 * max(normal.y, 0));
    return vec4(toScreen(light), 1);
}
