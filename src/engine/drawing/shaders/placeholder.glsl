#pragma fragment
vec4 fragment()
{
    return vec4(1, 0, 1, 1);
}
