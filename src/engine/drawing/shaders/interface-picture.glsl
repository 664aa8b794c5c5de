// For pictures that are drawn at less than half their size: one look a pixel would miss parts of them.
uniform sampler2D _MainTex;

#pragma fragment
vec4 lookClosely()
{
    vec2 right = dFdx(texturePoint) * 0.25;
    vec2 down = dFdy(texturePoint) * 0.25;
    return 0.25 * paint * (texture(_MainTex, texturePoint - right - down) + texture(_MainTex, texturePoint + right - down)
        + texture(_MainTex, texturePoint - right + down) + texture(_MainTex, texturePoint + right + down));
}
