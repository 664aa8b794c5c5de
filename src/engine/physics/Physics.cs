namespace Orveline.Engine;

/// <summary>Asks which colliders a ray meets.</summary>
public static class Physics
{
    /// <summary>Every layer: bit n stands for layer n.</summary>
    public const int AllLayers = -1;

    /// <summary>All colliders that the ray enters, the nearest first.</summary>
    public static IReadOnlyList<RayHit> RaycastAll(Ray ray, float farthest = float.PositiveInfinity, int layers = AllLayers)
    {
        var hits = new List<RayHit>();
        foreach (var collider in Collider.Running)
        {
            if ((layers & 1 << collider.Object.Layer) == 0) continue;
            if (collider.Hit(ray) is { } hit && hit.Distance <= farthest) hits.Add(hit);
        }

        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        return hits;
    }

    /// <summary>The nearest collider that the ray enters.</summary>
    public static RayHit? Raycast(Ray ray, float farthest = float.PositiveInfinity, int layers = AllLayers)
    {
        var hits = RaycastAll(ray, farthest, layers);
        return hits.Count > 0 ? hits[0] : null;
    }
}
