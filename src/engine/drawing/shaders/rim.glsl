// A glow along the edges over one colour or a texture; the inside can fade away.
#pragma blend alpha
uniform sampler2D _MainTex;
uniform vec4 _MainColor = vec4(1, 1, 1, 1);
uniform vec4 _RimColor = vec4(1, 1, 1, 1);
uniform float _RimPower = 3;
uniform float _Transparent = 0;

#pragma fragment
vec4 fragment()
{
    vec3 normal = normalize(worldNormal);
    float edge = pow(1 - abs(dot(normal, normalize(eye - worldPoint))), _RimPower);
    vec3 base = paint.rgb * texture(_MainTex, texturePoint).rgb * _MainColor.rgb;
    vec3 light = base * base * (mix(groundColour, skyColour, normal.y * .5 + .5) + sunColour * max(dot(normal, towardsSun), 0));
    return vec4(toScreen(light + _RimColor.rgb * edge), clamp(1 - _Transparent + edge, 0, 1) * _MainColor.a);
}
