// A figure with a dark or coloured line around it: for the one that is marked or dragged.
#include "figure"
#pragma also outline-hull
uniform vec4 _OutlineCol = vec4(0.13, 0.08, 0.07, 1);
uniform float _OutlineFactor = 0.02;
