/*
 * Parses the bytes of a .glb file with SharpGLTF and builds nodes, meshes, materials and clips
 * from its default scene. Read checks the limits first, then ReadScene numbers the nodes
 * depth-first, gives them their meshes, and reads the clips last. The numbering is shared by two
 * parallel lists, on which parents, joints and clip paths all rely. A reader serves a single file.
 */
using System.Numerics;
using SharpGLTF.Schema2;
using GltfMaterial = SharpGLTF.Schema2.Material;
using GltfNode = SharpGLTF.Schema2.Node;

namespace Orveline.Engine;

/// <summary>
/// Turns a glTF file into a <see cref="Model"/>. glTF is right-handed and our world isn't, so x changes its
/// sign everywhere here, and nowhere else. All materials of a mesh are folded into the alpha of its painted
/// corners: a figure stays one draw.
/// </summary>
internal sealed class ModelReader
{
    /// <summary>
    /// Three indices make a triangle, so this allows 500,000 triangles in one mesh, all its parts
    /// together.
    /// </summary>
    private const int MostIndices = 1_500_000;

    // How glossy the known surfaces are. The shaders tell metals and the coloured parts by it.
    private static readonly Dictionary<string, float> Gloss = new()
    {
        ["felt"] = 0.12f,
        ["matte"] = 0.24f,
        ["paper"] = 0.24f,
        ["table"] = 0.36f,
        ["frame"] = 0.40f,
        ["tile"] = 0.44f,
        ["body"] = 0.55f,
        ["glossy"] = 0.55f,
        ["metal"] = 0.80f,
        ["brass"] = 0.80f,
        ["rim"] = 0.90f,
        ["team"] = 1,
        ["flame"] = 1,
    };

    private readonly string _name;
    /// <summary>
    /// Entry i here is the source of entry i in _modelNodes; IndexOf on this list turns a glTF node
    /// into the model's node number. Add to both together and never reorder them.
    /// </summary>
    private readonly List<GltfNode> _nodes = [];
    private readonly List<ModelNode> _modelNodes = [];

    private ModelReader(string name) => _name = name;

    /// <summary>
    /// Every failure leaves as InvalidDataException, the only kind that Model.Load turns into a
    /// placeholder and one that Package counts as a bad file. One that is already of that kind
    /// passes through unchanged.
    /// </summary>
    internal static Model Read(string name, byte[] file)
    {
        try
        {
            // Must come before ReadGLB: nodes nested too deep would overflow the stack, which the
            // catch below can't stop.
            ModelLimits.Check(file);
            using var stream = new MemoryStream(file);
            var root = ModelRoot.ReadGLB(stream, new ReadSettings { Validation = SharpGLTF.Validation.ValidationMode.TryFix });
            return new ModelReader(name).ReadScene(root);
        }
        catch (Exception exception) when (exception is not InvalidDataException)
        {
            throw new InvalidDataException($"{name}: not a readable model: {exception.Message}", exception);
        }
    }

    private Model ReadScene(ModelRoot root)
    {
        foreach (var node in root.DefaultScene.VisualChildren) AddNode(node, -1);
        // Only now: a mesh may name joints that come after it.
        for (var i = 0; i < _nodes.Count; i++)
        {
            if (_nodes[i].Mesh != null) _modelNodes[i] = ReadMesh(_nodes[i], _modelNodes[i]);
        }

        // The clips need a model to ask for node paths, so one without clips is made first; the
        // copy shares its node list.
        var model = new Model(_name, _modelNodes, []);
        return model with { Clips = [.. root.LogicalAnimations.Select(animation => ReadClip(animation, model))] };
    }

    /// <summary>
    /// Adds a node before its children, so a parent's number is always lower than theirs. ModelPlan
    /// builds its tree in one pass because of this.
    /// </summary>
    private void AddNode(GltfNode node, int parent)
    {
        var place = node.LocalTransform.GetDecomposed();
        var index = _nodes.Count;
        _nodes.Add(node);
        // A node without a name is called by its number, as "node 3". Scale isn't mirrored, since
        // flipping x twice leaves a factor along an axis as it was.
        _modelNodes.Add(new ModelNode(node.Name ?? $"node {index}", parent, Mirror(place.Translation), Mirror(place.Rotation), place.Scale));
        foreach (var child in node.VisualChildren) AddNode(child, index);
    }

    private ModelNode ReadMesh(GltfNode node, ModelNode target)
    {
        var (vertices, indices) = (new List<MeshVertex>(), new List<ushort>());
        foreach (var part in node.Mesh.Primitives)
        {
            AddPart(part, vertices, indices);
            // Corner numbers are stored as ushort and may have wrapped in the part just added, but
            // then the count is over the limit and the mesh is given up here.
            if (vertices.Count > ushort.MaxValue || indices.Count > MostIndices)
                throw new InvalidDataException($"{_name}, node \"{target.Name}\": more than {ushort.MaxValue} corners or {MostIndices / 3} triangles in one mesh");
        }

        // Without a skin both arrays stay empty, which also picks the "scenery" shader below and a
        // plain renderer in ModelPlan.
        var joints = new int[node.Skin?.JointsCount ?? 0];
        var bindPoses = new Matrix4x4[joints.Length];
        for (var i = 0; i < joints.Length; i++)
        {
            var (joint, bindPose) = node.Skin!.GetJoint(i);
            (joints[i], bindPoses[i]) = (_nodes.IndexOf(joint), Mirror(bindPose));
        }

        var texture = ReadTexture(node.Mesh);
        var material = new Material(joints.Length > 0 ? "figure" : "scenery", target.Name);
        if (texture != null) material.MainTexture = texture;
        return target with
        {
            Mesh = new Mesh($"{_name}/{target.Name}", [.. vertices], [.. indices], bindPoses),
            Joints = joints,
            Material = material,
        };
    }

    private static void AddPart(MeshPrimitive part, List<MeshVertex> vertices, List<ushort> indices)
    {
        // Each part counts its corners from 0, but all share one list: after a part of 100
        // corners, corner 2 of the next becomes 102.
        var first = vertices.Count;
        var positions = part.GetVertexAccessor("POSITION").AsVector3Array();
        var normals = part.GetVertexAccessor("NORMAL")?.AsVector3Array();
        var colours = part.GetVertexAccessor("COLOR_0")?.AsColorArray();
        var texturePoints = part.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        var joints = part.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
        var weights = part.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
        var (baseColour, gloss) = ReadSurface(part.Material);

        // Only positions are required. A missing normal points up, a missing colour is white, and
        // missing weights become 255, 0, 0, 0, so that the corner follows its first joint alone.
        for (var i = 0; i < positions.Count; i++)
        {
            vertices.Add(new MeshVertex
            {
                Position = Mirror(positions[i]),
                Normal = Mirror(normals?[i] ?? Vector3.UnitY),
                Paint = ToScreen((colours?[i] ?? Vector4.One) * baseColour, gloss),
                TexturePoint = texturePoints?[i] ?? Vector2.Zero,
                Joints = Pack(joints?[i] ?? Vector4.Zero, 1),
                Weights = Pack(weights?[i] ?? Vector4.UnitX, 255),
            });
        }

        foreach (var (a, b, c) in part.GetTriangleIndices())
        {
            // Mirrored twice, in the numbers and in the world's axes, the corners keep their order.
            foreach (var corner in new[] { a, b, c }) indices.Add((ushort)(first + corner));
        }
    }

    /// <summary>
    /// A material name in the Gloss table, in exactly that case, decides before the material's own
    /// factors do. Otherwise metal gets 0.80 and the rest goes from 0.1 when fully rough to 0.6
    /// when smooth: roughness 0.4 gives 0.1 + 0.5 × 0.6 = 0.4. Missing factors count as rough and
    /// not metal.
    /// </summary>
    private static (Vector4 Colour, float Gloss) ReadSurface(GltfMaterial? material)
    {
        if (material == null) return (Vector4.One, Gloss["matte"]);
        var colour = material.FindChannel("BaseColor")?.Color ?? Vector4.One;
        if (Gloss.TryGetValue(material.Name ?? "", out var known)) return (colour, known);

        var surface = material.FindChannel("MetallicRoughness");
        var isMetal = surface?.GetFactor("MetallicFactor") > 0.5f;
        var roughness = surface?.GetFactor("RoughnessFactor") ?? 1;
        return (colour, isMetal ? Gloss["metal"] : 0.1f + 0.5f * (1 - roughness));
    }

    private Texture? ReadTexture(SharpGLTF.Schema2.Mesh mesh)
    {
        // A mesh has one material here, so the first base colour picture found among its parts
        // serves for all of them.
        var image = mesh.Primitives.Select(part => part.Material?.FindChannel("BaseColor")?.Texture?.PrimaryImage).FirstOrDefault(image => image != null);
        return image == null ? null : Texture.Load($"{_name}/{image.Name}", image.Content.Content.Span);
    }

    private Clip ReadClip(Animation animation, Model model)
    {
        var tracks = new List<ClipTrack>();
        foreach (var channel in animation.Channels)
        {
            // A track finds its node by path, not by number, so the names in the model must match
            // those in the built tree.
            var path = model.PathOf(_nodes.IndexOf(channel.TargetNode));
            // A channel moves one property of its node. One that moves none of these three, such
            // as morph weights, adds no track.
            if (channel.GetTranslationSampler() is { } positions)
                tracks.Add(Track(path, ClipProperty.Position, positions, static value => new Vector4(Mirror(value), 0)));
            else if (channel.GetRotationSampler() is { } rotations)
                tracks.Add(Track(path, ClipProperty.Rotation, rotations, static value => Mirror(value).AsVector4()));
            else if (channel.GetScaleSampler() is { } scales)
                tracks.Add(Track(path, ClipProperty.Scale, scales, static value => new Vector4(value, 0)));
        }

        return new Clip(animation.Name, animation.Duration, tracks);
    }

    /// <summary>
    /// Brings each kind of key into a Vector4, so that all tracks have one format. Of a cubic key
    /// only the middle value is taken, without its tangents; the last argument is true for stepped
    /// keys alone.
    /// </summary>
    private static ClipTrack Track<T>(string path, ClipProperty property, IAnimationSampler<T> sampler, Func<T, Vector4> convert)
    {
        // Smooth curves keep their keys; between them straight lines must do.
        var keys = sampler.InterpolationMode == AnimationInterpolationMode.CUBICSPLINE
            ? sampler.GetCubicKeys().Select(key => (key.Key, key.Value.Value))
            : sampler.GetLinearKeys();
        var (times, values) = (new List<float>(), new List<Vector4>());
        foreach (var (time, value) in keys)
        {
            times.Add(time);
            values.Add(convert(value));
        }

        return new ClipTrack(path, property, [.. times], [.. values], sampler.InterpolationMode == AnimationInterpolationMode.STEP);
    }

    private static Vector3 Mirror(Vector3 value) => value with { X = -value.X };

    /// <summary>
    /// Mirroring x keeps a turn about the x axis and reverses those about y and z, hence the two
    /// changed signs.
    /// </summary>
    private static Quaternion Mirror(Quaternion value) => new(value.X, -value.Y, -value.Z, value.W);

    /// <summary>
    /// The flip is its own inverse, so flipping on both sides expresses the same transform in
    /// mirrored axes: the x of the translation changes its sign, the x scale doesn't.
    /// </summary>
    private static Matrix4x4 Mirror(Matrix4x4 value)
    {
        var flip = Matrix4x4.CreateScale(-1, 1, 1);
        return flip * value * flip;
    }

    /// <summary>
    /// The cast cuts off decimals, so adding 0.5 first rounds to the nearest: a weight of 0.25
    /// becomes 63.75, then 64.25, and is stored as 64. Scaled values must lie between 0 and 255.
    /// </summary>
    private static FourBytes Pack(Vector4 value, float scale)
    {
        value = value * scale + new Vector4(0.5f);
        return new FourBytes((byte)value.X, (byte)value.Y, (byte)value.Z, (byte)value.W);
    }

    // The file counts amounts of light; painted corners hold colours as a screen shows them.
    private static PackedColour ToScreen(Vector4 light, float gloss)
    {
        // The alpha of the file's colour is dropped, because gloss takes its place.
        return new Colour(Convert(light.X), Convert(light.Y), Convert(light.Z), gloss);

        // This is the sRGB curve, straight near black and a power above: 0 and 1 stay as they are,
        // 0.5 becomes about 0.735.
        static float Convert(float value) => value <= 0.0031308f ? value * 12.92f : 1.055f * MathF.Pow(value, 1 / 2.4f) - 0.055f;
    }
}
