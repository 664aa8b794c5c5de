using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Bends the line of text on its object onto a ring; no template of the game uses it.</summary>
public sealed class TT : MeshEffect
{
    private float _radio = 20;
    private Vector3 _dir = -Vector3.UnitZ;
    private Vector3 _dir2 = Vector3.UnitY;

    /// <summary>Radius of the ring.</summary>
    public float Radio
    {
        get => _radio;
        set => Set(ref _radio, value);
    }

    /// <summary>The axis of the ring.</summary>
    public Vector3 Dir
    {
        get => _dir;
        set => Set(ref _dir, value);
    }

    /// <summary>From the middle of the ring to where the middle of the text stands.</summary>
    public Vector3 Dir2
    {
        get => _dir2;
        set => Set(ref _dir2, value);
    }

    public override void ModifyMesh(List<UiVertex> vertices) => RingText(vertices);

    public void RingText(List<UiVertex> info)
    {
        if (info.Count == 0 || Radio == 0) return;

        var middle = Vector3.Zero;
        foreach (var vertex in info) middle += vertex.Position;
        middle /= info.Count;

        var ring = middle - new Vector3(0, Radio, 0);
        for (var i = 0; i < info.Count; i++)
        {
            var vertex = info[i];
            var angle = vertex.Position.X / Radio % MathF.Tau;
            var direction = Vector3.Transform(Dir2, Quaternion.CreateFromAxisAngle(Vector3.Normalize(Dir), angle));
            vertex.Position = ring + direction * (-vertex.Position.Y - ring.Y);
            info[i] = vertex;
        }
    }
}
