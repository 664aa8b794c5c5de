// Frost that creeps up a figure from its foot.
uniform vec4 _MainColor = vec4(1, 1, 1, 1);
uniform float _icevalue = 1;
uniform float _icelength = 1;
uniform vec4 _fresnelCol = vec4(0.6, 1, 1, 1);

#pragma fragment
vec4 fragment()
{
    vec3 normal = normalize(worldNormal);
    vec3 toEye = normalize(eye - worldPoint);
    float edge = 1 - max(dot(normal, toEye), 0);
    float cracks = sin(modelPoint.x * 31 + sin(modelPoint.y * 23) * 2) * sin(modelPoint.z * 29 + sin(modelPoint.x * 17) * 2);
    float frost = smoothstep(0., .12, _icevalue * _icelength * 1.3 - modelPoint.y + cracks * .05);

    vec3 painted = paint.rgb * _MainColor.rgb;
    vec3 base = mix(painted * painted, vec3(.25, .55, .75) + .12 * step(.55, cracks), frost * .8);
    vec3 light = base * (mix(groundColour, skyColour, normal.y * .5 + .5) + sunColour * max(dot(normal, towardsSun) * .8 + .2, 0));
    float spot = pow(max(dot(normal, normalize(towardsSun + toEye)), 0), 90);
    light += frost * (_fresnelCol.rgb * edge * edge * 1.6 + spot * 2);
    return vec4(toScreen(light), 1);
}
