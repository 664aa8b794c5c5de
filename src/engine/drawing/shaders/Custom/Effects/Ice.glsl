// Frost that creeps up a figure from its foot.
#include "figure-paint"
uniform sampler2D _MainTex;
uniform sampler2D _iceTex;
uniform sampler2D _iceMask;
uniform float _iceMaskTile = 0.228;
uniform float _icevalue = 1; // how far the frost has come
uniform float _icelength = 1;
uniform float _fresnelBase = 0;
uniform float _fresnelScale = 5;
uniform float _fresnelIndensity = 5;
uniform vec4 _fresnelCol = vec4(0.6, 1, 1, 1);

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
    float edge = 1 - max(dot(normal, toEye), 0);

    vec2 around = vec2(atan(modelPoint.x, modelPoint.z) / 3.1416, modelPoint.y);
    float mask = texture(_iceMask, around * _iceMaskTile * 8).r;
    float height = _icevalue * _icelength * 1.65 - .12;
    float frost = smoothstep(0., .1, height - modelPoint.y - mask * .25);
    float front = frost * (1 - smoothstep(.02, .2, height - modelPoint.y - mask * .25));

    vec3 colour = paint.rgb * texture(_MainTex, texturePoint).rgb;
    vec3 ice = texture(_iceTex, around * vec2(2, 1.6)).rgb;
    vec3 base = mix(colour * colour, mix(colour * colour, ice * ice, .78), frost);
    vec3 light = lit(base, normal);

    float glow = clamp(_fresnelBase + _fresnelScale * pow(edge, _fresnelIndensity), 0, 1);
    float spot = pow(max(dot(normal, normalize(towardsSun + toEye)), 0), 70);
    light += frost * (_fresnelCol.rgb * glow * .7 + spot * 1.8 * (.4 + ice.b));
    light += front * _fresnelCol.rgb * .8;
    return vec4(toScreen(light), 1);
}
