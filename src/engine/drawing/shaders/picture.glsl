// A picture as it is.
#pragma sides both
uniform sampler2D _MainTex;

#pragma fragment
vec4 fragment()
{
    return vec4(texture(_MainTex, texturePoint).rgb, 1);
}
