#pragma sides both
#pragma fragment
vec4 fragment()
{
    return vec4(1);
}
