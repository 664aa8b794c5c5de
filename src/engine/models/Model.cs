using System.Numerics;

namespace Orveline.Engine;

/// <summary>A loaded model file: nodes with meshes, and clips that move them. Any number of objects can be made of it.</summary>
public sealed record Model(string Name, IReadOnlyList<ModelNode> Nodes, IReadOnlyList<Clip> Clips) : IUnloadable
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

    /// <summary>Gives the graphics card's memory back until the model is drawn again.</summary>
    public void Unload()
    {
        foreach (var node in Nodes) node.Mesh?.Unload();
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

    /// <summary>Names from the model down to one of its nodes, with slashes between.</summary>
    public string PathOf(int node)
    {
        var own = Nodes[node];
        return own.Parent < 0 ? own.Name : $"{PathOf(own.Parent)}/{own.Name}";
    }

    /// <summary>Makes an object with the model's nodes below it, and a <see cref="ClipPlayer"/> when the model has clips.</summary>
    public SceneObject CreateObject(string name, SceneObject? parent = null)
    {
        var plan = new PlannedNode(null);
        ModelPlan.AddTo(plan, this);
        var built = new TemplateBuild(Name).Build([plan], parent)[0];
        built.Name = name;
        built.SetActive(true);
        return built;
    }
}
