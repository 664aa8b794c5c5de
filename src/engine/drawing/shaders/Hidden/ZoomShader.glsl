// A magnifying glass over a picture.
#pragma sides both
uniform sampler2D _MainTex;
uniform vec2 _Pos = vec2(.5); // its middle, from the lower left corner
uniform float _ZoomFactor = .22; // the part of the way to the middle that is left out
uniform float _EdgeFactor = .0176; // width of the rim
uniform float _Size = .14; // radius; like the rim in parts of the picture's height

#pragma fragment
vec4 fragment()
{
    vec2 picture = vec2(textureSize(_MainTex, 0));
    vec2 fromMiddle = texturePoint - vec2(_Pos.x, 1 - _Pos.y);
    float away = length(fromMiddle * vec2(picture.x / picture.y, 1));
    float soft = 1 / picture.y;

    vec3 seen = texture(_MainTex, texturePoint).rgb;
    vec3 larger = texture(_MainTex, texturePoint - fromMiddle * _ZoomFactor * 2).rgb;
    // Brass, lit from above.
    float height = (away - _Size) / _EdgeFactor;
    vec3 rim = vec3(.91, .75, .36) * (.62 + .38 * sin(3.14159 * height)) * (1 - .35 * fromMiddle.y / max(away, 1e-4));
    vec3 colour = mix(larger, rim, smoothstep(-soft, soft, away - _Size));
    return vec4(mix(colour, seen, smoothstep(-soft, soft, away - _Size - _EdgeFactor)), 1);
}
