// The same for pictures that are drawn small. It costs twice as much.
#pragma blend alpha
#pragma sides both
#include "interface-picture"

#pragma fragment
vec4 fragment()
{
    return lookClosely();
}
