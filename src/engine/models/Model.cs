using System.Numerics;

namespace Orveline.Engine;

/// <summary>A loaded model file: nodes with meshes, and clips that move them. Any number of objects can be made of it.</summary>
public sealed record Model(string Name, IReadOnlyList<ModelNode> Nodes, IReadOnlyList<Clip> Clips)
{
    /// <summary>Reads a binary glTF file (.glb), or gives a visible placeholder when it is broken.</summary>
    public static Model Load(string name, byte[] file)
    {
        try
        {
            return ModelReader.Read(name, file);
        }
        catch (InvalidDataException exception)
        {
            Log.Error(exception.Message);
            return Placeholder(name);
        }
    }

    /// <summary>A magenta box: nobody can overlook it.</summary>
    public static Model Placeholder(string name)
    {
        var box = new ModelNode("body", -1, Vector3.Zero, Quaternion.Identity, Vector3.One)
        {
            Mesh = BasicMeshes.Box(name, new Vector3(-0.3f, 0, -0.3f), new Vector3(0.3f, 1, 0.3f)),
            Material = new Material(Shader.Placeholder, "body"),
        };
        return new Model(name, [box], []);
    }

    /// <summary>Makes an object with the model's nodes below it, and a <see cref="ClipPlayer"/> when the model has clips.</summary>
    public SceneObject CreateObject(string name, SceneObject? parent = null)
    {
        var root = new SceneObject(name, parent, isActive: false);
        var objects = new SceneObject[Nodes.Count];
        for (var i = 0; i < objects.Length; i++)
        {
            var node = Nodes[i];
            objects[i] = new SceneObject(node.Name, node.Parent < 0 ? root : objects[node.Parent]);
            objects[i].Transform.LocalPosition = node.Position;
            objects[i].Transform.LocalRotation = node.Rotation;
            objects[i].Transform.LocalScale = node.Scale;
        }

        for (var i = 0; i < objects.Length; i++)
        {
            if (CreateRenderer(Nodes[i], objects) is { } renderer) objects[i].Add(renderer);
        }

        if (Clips.Count > 0) root.Add(new ClipPlayer { States = [.. Clips.Select(clip => new ClipState(clip))] });
        root.SetActive(true);
        return root;
    }

    private static Renderer? CreateRenderer(ModelNode node, SceneObject[] objects)
    {
        if (node.Mesh == null) return null;

        Renderer renderer = node.Joints.Count == 0
            ? new ModelRenderer { Mesh = node.Mesh }
            : new SkinnedRenderer { Mesh = node.Mesh, Joints = [.. node.Joints.Select(joint => objects[joint].Transform)] };
        if (node.Material != null) renderer.SharedMaterials = [node.Material];
        return renderer;
    }
}
