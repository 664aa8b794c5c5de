// A picture in the colour of its corners and of its material.
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0);
uniform vec4 _MainColor = vec4(1, 1, 1, 1);

#pragma vertex
void vertex(inout vec3 point, inout vec3 normal, inout vec4 paint)
{
    paint *= _MainColor;
    texturePoint = texturePoint * _MainTex_ST.xy + _MainTex_ST.zw;
}

#pragma fragment
vec4 fragment()
{
    return texture(_MainTex, texturePoint) * paint;
}
