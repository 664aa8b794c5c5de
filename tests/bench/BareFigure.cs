/*
 * Puts a skinned figure's mesh on the card once, so that a frame costs two uniforms and one draw
 * call. The constructor fills one vertex array and keeps the joints, team colour and position of
 * that moment; later movement of the figure doesn't reach them. Draw expects its shader to be
 * enabled already and leaves the vertex array bound, so the caller unbinds it after the last
 * figure.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Orveline.Engine;
using Raylib_cs;

namespace Orveline.Bench;

/// <summary>A figure of the stage as plain data for the drawing library: its mesh, and the pose it had when taken.</summary>
internal sealed unsafe class BareFigure
{
    private readonly uint _mesh = Rlgl.LoadVertexArray();
    private readonly int _indexCount;
    private readonly Vector4[] _joints;
    private readonly Vector4 _team;

    internal BareFigure(SkinnedRenderer figure)
    {
        var (vertices, indices) = (figure.Mesh!.Vertices.ToArray(), figure.Mesh.Indices.ToArray());
        _indexCount = indices.Length;
        _team = figure.Material!.GetVector("_TeamColor");
        // The bind pose comes first and the joint's world matrix second, as System.Numerics
        // multiplies row vectors from the left. A joint gives three vectors, so joint 2 starts at
        // index 6.
        _joints = [.. figure.Joints.Zip(figure.Mesh.BindPoses, (joint, bindPose) => bindPose * joint.WorldMatrix).SelectMany(Rows)];
        Place = figure.Transform.Position;

        Rlgl.EnableVertexArray(_mesh);
        fixed (MeshVertex* data = vertices) Rlgl.LoadVertexBuffer(data, vertices.Length * sizeof(MeshVertex), false);
        fixed (ushort* data = indices) Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        // The offsets follow the layout of MeshVertex: three floats from 12 end at 24, four bytes
        // from there at 28. A change of that struct must be repeated here.
        const int Float = 0x1406, Byte = 0x1401;
        (uint Place, int Count, int Type, bool IsFraction, int Offset)[] parts =
            [(0, 3, Float, false, 0), (2, 3, Float, false, 12), (3, 4, Byte, true, 24), (6, 4, Byte, false, 28), (7, 4, Byte, true, 32)];
        foreach (var part in parts)
        {
            Rlgl.SetVertexAttribute(part.Place, part.Count, part.Type, part.IsFraction, sizeof(MeshVertex), part.Offset);
            Rlgl.EnableVertexAttribute(part.Place);
        }

        Rlgl.DisableVertexArray();
    }

    internal Vector3 Place { get; }

    /// <summary>
    /// Takes the columns of the matrix, so that a dot product with (x, y, z, 1) gives one
    /// coordinate. The fourth column is left out: in a joint's affine matrix it is 0, 0, 0, 1.
    /// </summary>
    internal static Vector4[] Rows(Matrix4x4 m) =>
        [new(m.M11, m.M21, m.M31, m.M41), new(m.M12, m.M22, m.M32, m.M42), new(m.M13, m.M23, m.M33, m.M43)];

    internal void Draw(int jointsPlace, int teamPlace)
    {
        Set(jointsPlace, _joints);
        Set(teamPlace, [_team]);
        Rlgl.EnableVertexArray(_mesh);
        Rlgl.DrawVertexArrayElements(0, _indexCount, null);
    }

    internal static void Set(int place, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* data = &MemoryMarshal.GetReference(values)) Rlgl.SetUniform(place, data, (int)ShaderUniformDataType.Vec4, values.Length);
    }
}
