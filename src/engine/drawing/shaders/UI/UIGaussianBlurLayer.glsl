// Blurs a picture in steps: makes it smaller first, then spreads it upwards and sideways in turn.
#pragma sides both
uniform sampler2D _MainTex;
uniform float _DownSampleValue = 1; // how far it spreads, in pixels

#pragma fragment
vec4 fragment()
{
    vec2 pixel = _DownSampleValue / vec2(textureSize(_MainTex, 0));
#if defined(UPWARDS) || defined(SIDEWAYS)
#ifdef UPWARDS
    vec2 way = vec2(0, pixel.y);
#else
    vec2 way = vec2(pixel.x, 0);
#endif
    vec3 sum = texture(_MainTex, texturePoint).rgb * .324;
    sum += (texture(_MainTex, texturePoint + way).rgb + texture(_MainTex, texturePoint - way).rgb) * .232;
    sum += (texture(_MainTex, texturePoint + way * 2).rgb + texture(_MainTex, texturePoint - way * 2).rgb) * .0855;
    sum += (texture(_MainTex, texturePoint + way * 3).rgb + texture(_MainTex, texturePoint - way * 3).rgb) * .0205;
    return vec4(sum, 1);
#else
    vec3 sum = texture(_MainTex, texturePoint + pixel).rgb + texture(_MainTex, texturePoint - pixel).rgb;
    sum += texture(_MainTex, texturePoint + vec2(pixel.x, -pixel.y)).rgb + texture(_MainTex, texturePoint - vec2(pixel.x, -pixel.y)).rgb;
    return vec4(sum / 4, 1);
#endif
}
