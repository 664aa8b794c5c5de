// A figure in one colour with a glow along its edges: stone grey, ghosts, the hidden and the enraged.
// The inside can fade away, and a pattern can run over it.
#pragma blend alpha
#include "figure-paint"
uniform sampler2D _MainTex;
uniform sampler2D _RampTex;
uniform vec4 _RampTex_ST = vec4(1, 1, 0, 0);
uniform vec4 _MainColor = vec4(1, 1, 1, 1);
uniform vec4 _RimColor = vec4(1, 1, 1, 1);
uniform float _RimPower = 3;
uniform float _Transparent = 0;
uniform float _U_SP = 0; // how fast the pattern runs

#pragma vertex
void vertex(inout vec3 point, inout vec3 normal, inout vec4 paint)
{
    paint = painted(paint);
}

#pragma fragment
vec4 fragment()
{
    vec3 normal = normalize(worldNormal);
    vec3 toEye = normalize(eye - worldPoint);
    float edge = pow(1 - abs(dot(normal, toEye)), _RimPower);

    vec3 colour = paint.rgb * texture(_MainTex, texturePoint).rgb;
    float grey = dot(colour, vec3(.35, .5, .15));
    // A little of the paint stays, so that one still knows who it is.
    vec3 base = 1.2 * mix(vec3(grey), colour, .12) * (.15 + .95 * _MainColor.rgb);
    vec3 light = lit(base * base, normal) + _RimColor.rgb * edge;
    float spot = pow(max(dot(normal, normalize(towardsSun + toEye)), 0), 40);
    light += spot * .5 * paint.a * (1 - _Transparent);

    float glow = edge;
#ifdef _RAMPON_ON
    // Around the figure and up: it has no texture points of its own.
    vec2 place = vec2(atan(modelPoint.x, modelPoint.z) / 3.1416, modelPoint.y) * _RampTex_ST.xy + _RampTex_ST.zw;
    float ramp = texture(_RampTex, place + vec2(0, -seconds * _U_SP)).r;
    light += _RimColor.rgb * ramp * ramp * .5;
    glow += ramp * .6;
#endif
    return vec4(toScreen(light), clamp(1 - _Transparent * .85 + glow * .6, 0, 1));
}
