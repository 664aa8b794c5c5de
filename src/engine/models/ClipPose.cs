/*
 * Works out where a player's objects stand in a frame, from its layers ordered oldest to newest.
 * Apply binds clips it hasn't met, starts each property at its rest value, blends the layers over
 * one another and only then writes to the objects. Clips that move the same property of the same
 * object share one MovedProperty, which is what lets them blend.
 */
using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// Mixes the clips of one player and moves its objects. What a clip doesn't move rests as it stood when a
/// clip first needed it; what no clip moves is left alone.
/// </summary>
internal sealed class ClipPose
{
    /// <summary>
    /// Entries are never removed, so a property that only an earlier clip moved goes back to its
    /// rest value under a later one.
    /// </summary>
    private readonly List<MovedProperty> _moved = [];
    /// <summary>
    /// Clip is a record and would compare by content; here each instance has its own binding.
    /// </summary>
    private readonly Dictionary<Clip, (MovedProperty Target, ClipTrack Track)[]> _tracks = new(ReferenceEqualityComparer.Instance);

    internal void Apply(Transform root, List<ClipLayer> layers)
    {
        // Binding comes first because it adds to _moved, and a new entry must take its rest value
        // before this frame writes anything.
        foreach (var layer in layers)
        {
            var clip = layer.State.Clip!;
            if (!_tracks.ContainsKey(clip)) _tracks[clip] = Bind(root, clip);
        }

        foreach (var moved in _moved) moved.Mixed = moved.Rest;
        foreach (var layer in layers)
        {
            // Tracks overwrite only what they move. With rest 0, a lower clip at 10 and an upper
            // one at 20 with weight 0.25, the result is 12.5; if the upper clip lacks the track,
            // it pulls towards rest, to 7.5.
            foreach (var moved in _moved) moved.Sampled = moved.Rest;
            foreach (var (target, track) in _tracks[layer.State.Clip!]) target.Sampled = track.At(layer.Seconds);
            // The lowest clip has nothing below it to fade from.
            var weight = layer == layers[0] ? 1 : layer.Weight;
            foreach (var moved in _moved) moved.Mix(weight);
        }

        foreach (var moved in _moved) moved.Apply();
    }

    private (MovedProperty Target, ClipTrack Track)[] Bind(Transform root, Clip clip)
    {
        var bound = new List<(MovedProperty, ClipTrack)>();
        foreach (var track in clip.Tracks)
        {
            if (root.Find(track.Node) is not { } node)
            {
                // The binding is kept without this track, so the warning comes once per clip and
                // not every frame.
                Log.Warning($"clip {clip.Name} moves \"{track.Node}\", which {root.Object.Path} doesn't have");
                continue;
            }

            var target = _moved.Find(moved => moved.Node == node && moved.Property == track.Property);
            if (target == null) _moved.Add(target = new MovedProperty(node, track.Property));
            bound.Add((target, track));
        }

        return [.. bound];
    }

    private sealed class MovedProperty(Transform node, ClipProperty property)
    {
        internal Transform Node { get; } = node;

        internal ClipProperty Property { get; } = property;

        /// <summary>
        /// Read once, when the entry is made.
        /// </summary>
        internal Vector4 Rest { get; } = property switch
        {
            ClipProperty.Position => new Vector4(node.LocalPosition, 0),
            ClipProperty.Scale => new Vector4(node.LocalScale, 0),
            _ => node.LocalRotation.AsVector4(),
        };

        internal Vector4 Sampled { get; set; }

        internal Vector4 Mixed { get; set; }

        internal void Mix(float weight) => Mixed = weight >= 1 ? Sampled : ClipTrack.Blend(Property, Mixed, Sampled, weight);

        internal void Apply()
        {
            if (Property == ClipProperty.Position) Node.LocalPosition = Mixed.AsVector3();
            else if (Property == ClipProperty.Scale) Node.LocalScale = Mixed.AsVector3();
            else Node.LocalRotation = Mixed.AsQuaternion();
        }
    }
}
