using Orveline.Engine.UI;

namespace Orveline.Engine;

/// <summary>Makes a node visible that stands in for a template that couldn't be read.</summary>
public sealed class PlaceholderMark : Component
{
    private const string Name = "missing template";

    protected override void OnCreated()
    {
        if (Transform is RectTransform) Object.Add(new Image { Sprite = Sprite.Whole(Texture.Placeholder(Name)) });
        else Model.Placeholder(Name).CreateObject(Name, Object);
    }
}
