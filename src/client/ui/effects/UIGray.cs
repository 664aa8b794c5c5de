using System.Runtime.CompilerServices;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Takes the colour from a part of the interface and gives it back. What is hidden stays as it is.</summary>
[ScriptVisible]
public static class UIGray
{
    private const string ShaderName = "Custom/UI-Gray";

    private static readonly Colour _textColour = new(0.5f, 0.5f, 0.5f);

    /// <summary>The colours that greyed texts had before.</summary>
    private static readonly ConditionalWeakTable<Text, object> objectPreColor = [];

    private static Material? grayMat;

    public static void SetUIGray(SceneObject node)
    {
        setMaterial(node, grayMat ??= new Material(ShaderName));
        foreach (var text in node.GetAllInChildren<Text>())
        {
            // A text that is grey already keeps its first colour.
            if (objectPreColor.TryAdd(text, text.Colour)) text.Colour = _textColour;
        }
    }

    public static void Recovery(SceneObject node)
    {
        setMaterial(node, null);
        foreach (var text in node.GetAllInChildren<Text>())
        {
            if (objectPreColor.Remove(text, out var colour)) text.Colour = (Colour)colour;
        }
    }

    internal static bool isGray(Graphic? graphic) => graphic?.Material?.Shader.Name == ShaderName;

    private static void setMaterial(SceneObject node, Material? material)
    {
        foreach (var graphic in node.GetAllInChildren<Graphic>())
        {
            if (graphic is Image or CircleImage) graphic.Material = material;
        }
    }
}
