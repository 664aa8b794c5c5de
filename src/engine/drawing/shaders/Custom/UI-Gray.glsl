// The interface without its colours: what can't be used now.
#pragma blend alpha
#pragma sides both
#include "interface-picture"

#pragma fragment
vec4 fragment()
{
    vec4 colour = lookClosely();
    return vec4(vec3(dot(colour.rgb, vec3(.299, .587, .114))), colour.a);
}
