using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Gives materials the present shader of their shader's name: it may have been replaced since they were made.</summary>
public static class FixShader
{
    public static void setShaders(SceneObject go)
    {
        foreach (var renderer in go.GetAllInChildren<Renderer>())
        {
            if (renderer is not (ModelRenderer or SkinnedRenderer)) continue;
            foreach (var material in renderer.SharedMaterials) material.Shader = Shader.Find(material.Shader.Name);
        }
    }
}
