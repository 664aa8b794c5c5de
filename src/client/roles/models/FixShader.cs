using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Gives materials the present shader of their shader's name: it may have been replaced since they were made. A developer
/// who makes one brings all that is seen up to date by the space key.
/// </summary>
public sealed class FixShader
{
    public FixShader() => Facade.instance.listen(CoreEventType.ENERT_FRAME, onFrame);

    /// <summary>The models below a node.</summary>
    public static void setShaders(SceneObject go) =>
        renew(go.GetAllInChildren<Renderer>().Where(renderer => renderer is ModelRenderer or SkinnedRenderer).SelectMany(renderer => renderer.SharedMaterials));

    private static void onFrame()
    {
        if (!Input.IsDown(Key.Space)) return;

        foreach (var root in Scenes.Roots)
        {
            setShaders(root);
            renew(root.GetAllInChildren<ParticleSystem>().SelectMany(particles => particles.SharedMaterials));
            renew(root.GetAllInChildren<Graphic>().Where(graphic => graphic is Image or TextMulti).Select(graphic => graphic.Material).OfType<Material>());
        }
    }

    private static void renew(IEnumerable<Material> materials)
    {
        foreach (var material in materials) material.Shader = Shader.Find(material.Shader.Name);
    }
}
