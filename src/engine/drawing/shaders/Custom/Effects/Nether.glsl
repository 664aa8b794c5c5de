// A figure from below: dark, with blue flames that lick up over it and a bright line along its edges.
#include "figure-paint"
uniform sampler2D _zhuwenli; // the figure's own texture
uniform float _zhuwenli_int = 1;
uniform sampler2D _guangzhao_tex; // light by the way a surface looks
uniform sampler2D _wenli_tex; // a pattern that flows around the figure
uniform float _wenli_u_speed = 0.7;
uniform float _wenli_v_speed = 0;
uniform sampler2D _nosie01; // flames
uniform vec4 _nosie01_t_s = vec4(1, 1, 0, -0.1); // scale and speed
uniform vec4 _noise01_col = vec4(0.5, 1.4, 3, 1);
uniform float _noise01_int = 2;
uniform sampler2D _nosie02; // streaks that break the pattern
uniform float _fre_min = -0.8;
uniform float _fre_max = 2.6;
uniform float _Fre_int = 1;
uniform vec4 _Fre_Color = vec4(0.1, 0.55, 1.1, 1);
uniform float _goubian_witch = 0.07; // width of the bright edge
uniform vec4 _goubian_Color = vec4(0.3, 0.8, 2.1, 1);

#pragma vertex
void vertex(inout vec3 point, inout vec3 normal, inout vec4 paint)
{
    paint = painted(paint);
}

#pragma fragment
vec4 fragment()
{
    vec3 normal = normalize(worldNormal);
    vec3 toEye = normalize(eye - worldPoint);
    float edge = 1 - max(dot(normal, toEye), 0);

    vec3 side = normalize(cross(vec3(0, 1, 0), toEye));
    vec2 seen = vec2(dot(normal, side), dot(normal, cross(toEye, side))) * .48 + .5;
    vec3 colour = paint.rgb * texture(_zhuwenli, texturePoint).rgb * _zhuwenli_int;
    vec3 light = colour * colour * (.12 + .75 * texture(_guangzhao_tex, seen).rgb);

    vec2 around = vec2(atan(modelPoint.x, modelPoint.z) / 3.1416, modelPoint.y);
    float pattern = texture(_wenli_tex, around + seconds * vec2(_wenli_u_speed, _wenli_v_speed) * .4).r;
    pattern *= texture(_nosie02, around * vec2(2, .7)).r;
    float flame = texture(_nosie01, around * _nosie01_t_s.xy * vec2(2, 1) + seconds * _nosie01_t_s.zw * 6).r;
    flame = smoothstep(.25 + modelPoint.y * .42, 1.05, flame);

    light += _noise01_col.rgb * _noise01_int * flame * .45;
    light += _goubian_Color.rgb * pattern * .5;
    light += _Fre_Color.rgb * _Fre_int * smoothstep(_fre_min, _fre_max, edge) * edge;
    light += _goubian_Color.rgb * smoothstep(1 - _goubian_witch * 5, 1., edge);
    return vec4(toScreen(light), 1);
}
