// Texts and pictures of the interface.
#pragma blend alpha
#pragma sides both
uniform sampler2D _MainTex;

#pragma fragment
vec4 fragment()
{
    return texture(_MainTex, texturePoint) * paint;
}
