using System.Numerics;
using System.Runtime.InteropServices;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Slants a text: the upper edge of each letter moves to the right; only the gallery shows it.</summary>
public class TextPointMove : MeshEffect
{
    private float _spacing;

    /// <summary>How far, in units of the canvas.</summary>
    public float spacing { get => _spacing; set => Set(ref _spacing, value); }

    public override void ModifyMesh(List<UiVertex> vertices)
    {
        var corners = CollectionsMarshal.AsSpan(vertices);
        for (var i = 0; i < corners.Length; i++)
        {
            // The upper corners of a quad.
            if (i % 6 is 0 or 1 or 5) corners[i].Position += new Vector3(spacing, 0, 0);
        }
    }
}
