// Texture and colours as they are, over what lies behind: marks, lines, smoke.
#pragma blend alpha
#pragma sides both
#include "coloured-picture"
