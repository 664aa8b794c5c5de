// Pictures are drawn for large screens. Where a pixel covers more than two by two of theirs, one look isn't enough.
uniform sampler2D _MainTex;

#pragma fragment
vec4 look()
{
    vec2 covered = fwidth(texturePoint) * vec2(textureSize(_MainTex, 0));
    if (max(covered.x, covered.y) < 2.1) return texture(_MainTex, texturePoint) * paint;
    vec2 right = dFdx(texturePoint) * 0.25;
    vec2 down = dFdy(texturePoint) * 0.25;
    return 0.25 * paint * (texture(_MainTex, texturePoint - right - down) + texture(_MainTex, texturePoint + right - down)
        + texture(_MainTex, texturePoint - right + down) + texture(_MainTex, texturePoint + right + down));
}
