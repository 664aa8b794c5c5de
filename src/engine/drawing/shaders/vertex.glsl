layout(location = 0) in vec3 inPoint;
layout(location = 1) in vec2 inTexturePoint;
layout(location = 2) in vec3 inNormal;
layout(location = 3) in vec4 inPaint;
layout(location = 6) in vec4 inJoints;
layout(location = 7) in vec4 inWeights;

uniform vec4 joints[192]; // three rows a joint

out vec3 modelPoint;
out vec3 worldPoint;
out vec3 worldNormal;
out vec4 paint;
out vec2 texturePoint;

void vertex(inout vec3 point, inout vec3 normal, inout vec4 paint);

void run()
{
#ifdef BENDS
    ivec4 j = ivec4(inJoints) * 3;
    vec4 w = inWeights;
    vec4 x = joints[j.x] * w.x + joints[j.y] * w.y + joints[j.z] * w.z + joints[j.w] * w.w;
    vec4 y = joints[j.x + 1] * w.x + joints[j.y + 1] * w.y + joints[j.z + 1] * w.z + joints[j.w + 1] * w.w;
    vec4 z = joints[j.x + 2] * w.x + joints[j.y + 2] * w.y + joints[j.z + 2] * w.z + joints[j.w + 2] * w.w;
#elif defined(STIFF_PARTS)
    int j = int(inJoints.x) * 3;
    vec4 x = joints[j], y = joints[j + 1], z = joints[j + 2];
#else
    vec4 x = joints[0], y = joints[1], z = joints[2];
#endif
    vec4 point = vec4(inPoint, 1);
    modelPoint = inPoint;
    worldPoint = vec3(dot(x, point), dot(y, point), dot(z, point));
    worldNormal = vec3(dot(x.xyz, inNormal), dot(y.xyz, inNormal), dot(z.xyz, inNormal));
    paint = inPaint;
    texturePoint = inTexturePoint;
    vertex(worldPoint, worldNormal, paint);

    vec4 seen = vec4(worldPoint, 1);
    gl_Position = vec4(dot(viewProjection[0], seen), dot(viewProjection[1], seen), dot(viewProjection[2], seen), dot(viewProjection[3], seen));
}
