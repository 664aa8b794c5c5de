using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Content.Models.Scenery;

namespace Orveline.Content.Models.Heroes;

/// <summary>
/// Writes the template of each hero: its model in the size of the board, its clips with the moments at which they hit,
/// and the nodes that effects and health bars hang on.
/// </summary>
internal static class HeroTemplates
{
    /// <summary>From the model to the game's world.</summary>
    private const float Scale = (float)BoardPlaces.CellSize * HeroMaker.Scale;

    private const float FadeSeconds = 0.12f;

    private static readonly JsonSerializerOptions Layout = new() { WriteIndented = true };

    public static void Make(string folder)
    {
        foreach (var (race, job) in HeroMaker.All)
        {
            var name = HeroMaker.NameOf(race, job);
            File.WriteAllText(Path.Combine(folder, name + ".json"), Describe(name, HeroClips.Of(job)).ToJsonString(Layout));
        }
    }

    private static JsonObject Describe(string model, Clip[] clips)
    {
        var body = new JsonObject
        {
            ["name"] = "body",
            ["include"] = $"models/{model}.glb",
            ["scale"] = Scale,
            ["ClipPlayer"] = new JsonObject { ["States"] = new JsonArray([.. clips.Select(Describe)]) },
        };
        var anchors = HeroMaker.Anchors.Select(anchor => new JsonObject
        {
            ["name"] = anchor.Name,
            ["position"] = new JsonArray(anchor.Position.X * Scale, anchor.Position.Y * Scale, anchor.Position.Z * Scale),
        });
        return new JsonObject { ["RoleBindler"] = new JsonObject(), ["children"] = new JsonArray([body, .. anchors]) };
    }

    private static JsonObject Describe(Clip clip) => new()
    {
        ["Name"] = clip.Name,
        ["IsLooping"] = clip.Loops,
        // A hero that appears has nothing to fade from.
        ["FadeSeconds"] = clip.Name == "born" ? 0 : FadeSeconds,
        ["Events"] = new JsonArray([.. clip.Hits.Select(hit => new JsonObject { ["Seconds"] = hit, ["Name"] = "OnHit" })]),
    };
}
