// Blurs a picture above and below a band that stays sharp, as a lens does with things nearer and farther away.
#pragma sides both
uniform sampler2D _MainTex;
uniform float _blurSize = .5;
uniform float _center = .45; // of the band, from the lower edge of the picture
uniform float _range = .2; // from there to where the blur is full

#pragma fragment
vec4 fragment()
{
    float far = smoothstep(.5, 1., abs(1 - texturePoint.y - _center) / _range);
    vec2 pixel = _blurSize * far * 2 / vec2(textureSize(_MainTex, 0));
#ifdef SIDEWAYS
    vec2 way = vec2(pixel.x, 0);
#else
    vec2 way = vec2(0, pixel.y);
#endif
    vec3 sum = texture(_MainTex, texturePoint).rgb * .22;
    sum += (texture(_MainTex, texturePoint + way).rgb + texture(_MainTex, texturePoint - way).rgb) * .2;
    sum += (texture(_MainTex, texturePoint + way * 2).rgb + texture(_MainTex, texturePoint - way * 2).rgb) * .13;
    sum += (texture(_MainTex, texturePoint + way * 3).rgb + texture(_MainTex, texturePoint - way * 3).rgb) * .06;
    return vec4(sum, 1);
}
