// The outline itself: the figure's inner side, blown up a little.
#pragma sides back
uniform vec4 _OutlineCol = vec4(0.13, 0.08, 0.07, 1);
uniform float _OutlineFactor = 0.02;

#pragma vertex
void vertex(inout vec3 point, inout vec3 normal, inout vec4 paint)
{
    point += normalize(normal) * _OutlineFactor;
}

#pragma fragment
vec4 fragment()
{
    return _OutlineCol;
}
