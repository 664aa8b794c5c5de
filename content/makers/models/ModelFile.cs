/*
 * Turns a mesh, its named anchor points and its clips into one binary glTF file through SharpGLTF.
 * Save drives it all: it writes the mesh and the anchors, then, if there are clips, the joint
 * nodes, the skin that ties the mesh to them and an animation for each clip. A joint is known by
 * its place in the skeleton's list, so the node array, the skin and the joint numbers in the
 * vertices must keep that same order. Vertex and index arrays go into the file as raw bytes, which
 * makes the memory layout of their elements part of the format.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using Orveline.Content.Models.Heroes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;

namespace Orveline.Content.Models;

/// <summary>
/// Writes a model as a glTF binary. The node "body" holds the mesh, with a primitive and a material for each
/// <see cref="Surface"/>. A model with clips also gets its joints as nodes, and the clips as animations; an animation's
/// extras say whether it "loops" and list the seconds of its "hits".
/// </summary>
public sealed class ModelFile(Mesh mesh, IEnumerable<(string Name, Vector3 Position)> anchors, IReadOnlyList<Clip> clips)
{
    private const int FramesPerSecond = 30;
    private const string MeshNode = "body";

    /// <summary>
    /// The clips must share the skeleton of the first, which alone gives the joints, pivots and
    /// rest offsets. Without clips the fallback is not consulted, since Save then writes neither
    /// joints nor skin.
    /// </summary>
    private readonly Skeleton _skeleton = clips.Count > 0 ? clips[0].Skeleton : Joints.Hero;

    public ModelFile(Mesh mesh)
        : this(mesh, [], [])
    {
    }

    public void Save(string path)
    {
        var root = ModelRoot.CreateModel();
        var scene = root.UseScene("scene");
        var body = scene.CreateNode(MeshNode);
        body.Mesh = WriteMesh(root, isSkinned: clips.Count > 0);
        // Anchors hang directly under the scene, so they do not follow any joint.
        foreach (var (name, position) in anchors)
            scene.CreateNode(name).LocalTransform = Moved(position);

        if (clips.Count > 0)
        {
            var joints = WriteJoints(scene);
            body.Skin = root.CreateSkin(MeshNode);
            // Joint nodes have no turn or scaling at rest, so a shift by minus the pivot undoes a
            // joint's rest placement. This relies on the rest offsets from the root down to a
            // joint adding up to its pivot.
            body.Skin.BindJoints([.. _skeleton.Joints.Select((joint, i) => (joints[i], Matrix4x4.CreateTranslation(-_skeleton.Pivot(joint))))]);
            foreach (var clip in clips)
                WriteClip(root, joints, clip);
        }

        // GetFullPath gives even a bare file name a folder to create.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        root.SaveGLB(path);
    }

    private static AffineTransform Moved(Vector3 position) => new(Vector3.One, Quaternion.Identity, position);

    private Node[] WriteJoints(Scene scene)
    {
        var nodes = new Node[_skeleton.Joints.Length];
        for (var i = 0; i < nodes.Length; i++)
        {
            var joint = _skeleton.Joints[i];
            // A parent has to stand before its children in the skeleton's list, because its node
            // must already exist here. A joint without a parent goes under the scene.
            nodes[i] = _skeleton.Parent(joint) is { } parent
                ? nodes[_skeleton.IndexOf(parent)].CreateNode(joint.NodeName())
                : scene.CreateNode(joint.NodeName());
            nodes[i].LocalTransform = Moved(_skeleton.RestOffset(joint));
        }

        return nodes;
    }

    private SharpGLTF.Schema2.Mesh WriteMesh(ModelRoot root, bool isSkinned)
    {
        var written = root.CreateMesh(MeshNode);
        // A triangle goes by the surface of its first corner, so its three corners should share
        // one. Sorting keeps the order of primitives independent of the order in which shapes were
        // added.
        foreach (var surface in mesh.Indices.Chunk(3).GroupBy(triangle => mesh.Vertices[triangle[0]].Paint.Surface).OrderBy(group => group.Key))
        {
            var old = surface.SelectMany(triangle => triangle).Distinct().ToArray();
            // Each primitive gets its own compact vertex list. Triangles (7, 9, 12) and (12, 9,
            // 20) keep vertices 7, 9, 12, 20 and become (0, 1, 2) and (2, 1, 3). Indices are 16
            // bits wide, so a single surface must use fewer than 65,536 distinct vertices.
            var places = old.Select((index, place) => (index, place)).ToDictionary(pair => pair.index, pair => (ushort)pair.place);
            var vertices = Array.ConvertAll(old, index => mesh.Vertices[index]);

            var primitive = written.CreatePrimitive();
            primitive.Material = WriteMaterial(root, surface.Key);
            AddVertexData(root, primitive, "POSITION", Array.ConvertAll(vertices, v => v.Position), DimensionType.VEC3, EncodingType.FLOAT);
            AddVertexData(root, primitive, "NORMAL", Array.ConvertAll(vertices, v => v.Normal), DimensionType.VEC3, EncodingType.FLOAT);
            AddVertexData(root, primitive, "COLOR_0", Array.ConvertAll(vertices, ColourOf), DimensionType.VEC4, EncodingType.UNSIGNED_SHORT);
            if (isSkinned)
            {
                // On a little-endian machine the lowest byte of the uint comes first, so the four
                // joint slots read (index, 0, 0, 0). The index must fit in a byte, and it is a
                // number, not a fraction.
                AddVertexData(root, primitive, "JOINTS_0", Array.ConvertAll(vertices, v => (uint)_skeleton.IndexOf(v.Joint)), DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, isFraction: false);
                // The bytes 255, 0, 0, 0 are read as weights 1, 0, 0, 0, so the first joint slot
                // has full hold of the vertex.
                AddVertexData(root, primitive, "WEIGHTS_0", Array.ConvertAll(vertices, _ => 255u), DimensionType.VEC4, EncodingType.UNSIGNED_BYTE);
            }

            var indices = surface.SelectMany(triangle => triangle).Select(index => places[index]).ToArray();
            var accessor = root.CreateAccessor();
            accessor.SetIndexData(View(root, indices, BufferMode.ELEMENT_ARRAY_BUFFER), 0, indices.Length, IndexEncodingType.UNSIGNED_SHORT);
            primitive.SetIndexAccessor(accessor);
        }

        return written;
    }

    // The metal and roughness are for modelling programs; the game goes by the name.
    private static Material WriteMaterial(ModelRoot root, Surface surface)
    {
        var material = root.CreateMaterial(surface.MaterialName());
        material.InitializePBRMetallicRoughness("BaseColor", "MetallicRoughness");
        var channel = material.FindChannel("MetallicRoughness")!.Value;
        channel.SetFactor("MetallicFactor", surface.IsMetal() ? 1 : 0);
        // Gloss from 0 to 0.85 maps to roughness from 1 down to 0; metals have a fixed value
        // instead.
        channel.SetFactor("RoughnessFactor", surface.IsMetal() ? 0.3f : 1 - surface.Gloss() / 0.85f);
        return material;
    }

    private static void AddVertexData<T>(ModelRoot root, MeshPrimitive primitive, string name, T[] values, DimensionType dimension, EncodingType encoding, bool isFraction = true)
        where T : unmanaged
    {
        var accessor = root.CreateAccessor();
        // Integer fractions are marked as normalized, so that readers scale them to 0–1; floats
        // must not carry that mark.
        accessor.SetVertexData(View(root, values, BufferMode.ARRAY_BUFFER), 0, values.Length, new AttributeFormat(dimension, encoding, isFraction && encoding != EncodingType.FLOAT));
        primitive.SetVertexAccessor(name, accessor);
    }

    private static BufferView View<T>(ModelRoot root, T[] values, BufferMode mode)
        where T : unmanaged
    {
        // The memory of the array is taken as it lies, without padding between elements, so T must
        // have exactly the size of the declared format: 8 bytes for four shorts, 4 for four bytes.
        var bytes = MemoryMarshal.AsBytes(values.AsSpan()).ToArray();
        return root.UseBufferView(bytes, 0, bytes.Length, 0, mode);
    }

    // glTF wants colours as amounts of light, not as seen on a screen; alpha carries the gloss and stays as it is.
    private static ulong ColourOf(Vertex vertex)
    {
        var colour = vertex.Paint.Colour;
        // Red takes the lowest 16 bits, so that little-endian memory holds red, green, blue, alpha
        // in that order.
        return Channel(ToLight(colour.X)) | Channel(ToLight(colour.Y)) << 16 | Channel(ToLight(colour.Z)) << 32 | Channel(vertex.Paint.Surface.Gloss()) << 48;

        // Clamping comes first because a lightened paint can exceed 1. Adding a half before the
        // cast rounds: 0.5 becomes 32768.
        static ulong Channel(float value) => (ulong)(Math.Clamp(value, 0, 1) * ushort.MaxValue + 0.5f);
        // The standard sRGB curve, under which 0.5 on a screen is about 0.214 of full light.
        static float ToLight(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);
    }

    private void WriteClip(ModelRoot root, Node[] joints, Clip clip)
    {
        var animation = root.CreateAnimation(clip.Name);
        animation.Extras = new JsonObject
        {
            ["loops"] = clip.Loops,
            ["hits"] = new JsonArray([.. clip.Hits.Select(hit => (JsonNode)hit)]),
        };

        foreach (var joint in _skeleton.Joints)
        {
            var rest = _skeleton.RestOffset(joint);
            var node = joints[_skeleton.IndexOf(joint)];
            // A quaternion and its negative are the same turn, hence the absolute value. The
            // tolerance allows an error of about 0.004 radians, since the difference is near the
            // squared angle divided by 8.
            var turns = Keys(clip, time => clip.TurnAt(joint, time), Quaternion.Slerp, (a, b) => 1 - MathF.Abs(Quaternion.Dot(a, b)), 2e-6f);
            // A translation track replaces the node's own offset, so the rest offset has to be
            // part of every key.
            var moves = Keys(clip, time => rest + clip.MoveAt(joint, time), Vector3.Lerp, Vector3.Distance, 5e-4f);
            var sizes = Keys(clip, time => clip.SizeAt(joint, time), Vector3.Lerp, Vector3.Distance, 1e-3f);

            // The first joint always has a track, so that each clip keeps its full length.
            if (joint == Joint.Foot || turns.Values.Any(turn => turn != Quaternion.Identity))
                animation.CreateRotationChannel(node, turns);
            // Without a track the node keeps its rest offset, so a joint that stays there needs
            // none.
            if (moves.Values.Any(move => move != rest))
                animation.CreateTranslationChannel(node, moves);
            if (sizes.Values.Any(size => size != Vector3.One))
                animation.CreateScaleChannel(node, sizes);
        }
    }

    // Players join keys with straight lines. So a smooth movement is written frame by frame, without the frames that
    // lie on the line between their neighbours.
    private static Dictionary<float, T> Keys<T>(Clip clip, Func<float, T> valueAt, Func<T, T, float, T> mix, Func<T, T, float> difference, float tolerance)
    {
        // Both ends count as frames: 1.5 seconds give last = 45 and 46 samples.
        var last = (int)MathF.Round(clip.Seconds * FramesPerSecond);
        var frames = Enumerable.Range(0, last + 1).Select(frame => valueAt(frame / (float)FramesPerSecond)).ToArray();
        var keys = new Dictionary<float, T> { [0] = frames[0] };
        for (var from = 0; from < last;)
        {
            // From each key the line is stretched until one more frame would break the tolerance,
            // and the next key goes there. The last frame gets a key in any case, so a still value
            // over 1.5 seconds keeps just the keys 0 and 1.5.
            var to = from + 1;
            while (to < last && IsStraight(from, to + 1))
                to++;
            keys[to / (float)FramesPerSecond] = frames[to];
            from = to;
        }

        return keys;

        bool IsStraight(int from, int to)
        {
            for (var frame = from + 1; frame < to; frame++)
            {
                // For a line from frame 0 to frame 4, frame 1 is compared with the mix at 0.25.
                var onLine = mix(frames[from], frames[to], (frame - from) / (float)(to - from));
                if (difference(onLine, frames[frame]) > tolerance) return false;
            }

            return true;
        }
    }
}
