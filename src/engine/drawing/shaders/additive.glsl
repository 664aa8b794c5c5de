// Adds its light to what lies behind: sparks, flames, rays.
#pragma blend additive
#pragma sides both
#include "coloured-picture"
