// Texts and pictures of the interface.
#pragma blend alpha
#pragma sides both
#include "interface-picture"

#pragma fragment
vec4 fragment()
{
    return look();
}
