/*
 * Builds a box along the axes from six separate faces, two for each axis, whose corners and
 * triangles gather in two shared lists that become the mesh at the end.
 */
using System.Numerics;

namespace Orveline.Engine;

/// <summary>Plain shapes for placeholders and tests.</summary>
public static class BasicMeshes
{
    /// <summary>
    /// No part of min may exceed that of max: with one pair swapped, the faces would turn inside
    /// out.
    /// </summary>
    public static Mesh Box(string name, Vector3 min, Vector3 max)
    {
        var (vertices, indices) = (new List<MeshVertex>(), new List<ushort>());
        for (var axis = 0; axis < 3; axis++)
        {
            AddFace(axis, isFar: false);
            AddFace(axis, isFar: true);
        }

        return new Mesh(name, [.. vertices], [.. indices]);

        void AddFace(int axis, bool isFar)
        {
            // Faces share no corners, since each needs its own normal; indices therefore count
            // from here, for the third face from 8.
            var first = vertices.Count;
            var normal = Vector3.Zero;
            normal[axis] = isFar ? 1 : -1;
            for (var corner = 0; corner < 4; corner++)
            {
                // Around the face, so that two triangles share a diagonal.
                var (u, v) = (corner is 1 or 2, corner >= 2);
                var position = isFar ? max : min;
                // Corners 0 to 3 have (u, v) = (0,0), (1,0), (1,1), (0,1); on axis 0, u runs along
                // Y and v along Z.
                position[(axis + 1) % 3] = u ? max[(axis + 1) % 3] : min[(axis + 1) % 3];
                position[(axis + 2) % 3] = v ? max[(axis + 2) % 3] : min[(axis + 2) % 3];
                vertices.Add(new MeshVertex
                {
                    Position = position,
                    Normal = normal,
                    Paint = Colour.White.WithAlpha(0.4f),
                    TexturePoint = new Vector2(u ? 1 : 0, v ? 1 : 0),
                });
            }

            // The world is left-handed: counter-clockwise from outside means clockwise about the normal.
            int[] around = isFar ? [0, 2, 1, 0, 3, 2] : [0, 1, 2, 0, 2, 3];
            indices.AddRange(around.Select(corner => (ushort)(first + corner)));
        }
    }
}
