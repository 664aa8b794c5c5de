using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Content.Models.Scenery;

namespace Orveline.Content.Models.Heroes;

/// <summary>
/// Writes the template of a figure: its model in the size of the board, its clips with the moments at which they hit,
/// and the nodes that effects and health bars hang on.
/// </summary>
internal static class HeroTemplates
{
    private const float FadeSeconds = 0.12f;

    private static readonly JsonSerializerOptions Layout = new() { WriteIndented = true };

    public static void Make(string folder)
    {
        foreach (var (race, job) in HeroMaker.All)
        {
            var name = HeroMaker.NameOf(race, job);
            Write(Path.Combine(folder, name + ".json"), name, HeroMaker.Scale, HeroMaker.Anchors, HeroClips.Of(job));
        }
    }

    /// <param name="cells">The size of the model: cells of the board for one of its units.</param>
    public static void Write(string path, string model, float cells, (string Name, Vector3 Position)[] anchors, Clip[] clips) =>
        File.WriteAllText(path, Describe(model, cells * (float)BoardPlaces.CellSize, anchors, clips).ToJsonString(Layout));

    private static JsonObject Describe(string model, float scale, (string Name, Vector3 Position)[] anchors, Clip[] clips)
    {
        var body = new JsonObject
        {
            ["name"] = "body",
            ["include"] = $"models/{model}.glb",
            ["scale"] = scale,
            ["ClipPlayer"] = new JsonObject { ["States"] = new JsonArray([.. clips.Select(Describe)]) },
        };
        var nodes = anchors.Select(anchor => new JsonObject
        {
            ["name"] = anchor.Name,
            ["position"] = new JsonArray(anchor.Position.X * scale, anchor.Position.Y * scale, anchor.Position.Z * scale),
        });
        return new JsonObject { ["RoleBindler"] = new JsonObject(), ["children"] = new JsonArray([body, .. nodes]) };
    }

    private static JsonObject Describe(Clip clip) => new()
    {
        ["Name"] = clip.Name,
        ["IsLooping"] = clip.Loops,
        // Who appears has nothing to fade from.
        ["FadeSeconds"] = clip.Name is "born" or "fall" ? 0 : FadeSeconds,
        ["Events"] = new JsonArray([.. clip.Hits.Select(hit => new JsonObject { ["Seconds"] = hit, ["Name"] = "OnHit" })]),
    };
}
