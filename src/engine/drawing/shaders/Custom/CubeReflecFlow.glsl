// The usual look of heroes, by the name under which the game asks for it.
#include "figure"
