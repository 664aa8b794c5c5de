using System.Numerics;

namespace Orveline.Content.Models.Heroes;

/// <summary>
/// Makes the heroes: porcelain figures on turned stands, one for each race and job. The race shows in skin, ears and the
/// colour of cape or collar; the job in the colour of the body, headgear and weapon.
/// </summary>
public static class HeroMaker
{
    /// <summary>Keeps a figure between 1,500 and 2,000 triangles, which is what the frame time allows for forty of them.</summary>
    private const float BoardDetail = 0.7f;

    /// <summary>For the one hero that a panel shows large.</summary>
    private const float PanelDetail = 2;

    /// <summary>Heroes stand on the board a little larger than they are modelled.</summary>
    internal const float Scale = 1.14f;

    /// <summary>Places that the game looks up by name: where hits land, effects start and health bars hang.</summary>
    internal static readonly (string Name, Vector3 Position)[] Anchors =
    [
        ("hurt", new(0, 0.50f, 0.22f)),
        ("effect", new(0, 0.50f, 0)),
        ("headPos", new(0, 1.33f, 0)),
        ("zero", Vector3.Zero),
    ];

    public static IEnumerable<(Race Race, Job Job)> All =>
        from race in Enum.GetValues<Race>()
        from job in Enum.GetValues<Job>()
        select (race, job);

    public static string NameOf(Race race, Job job) => $"hero_{race}_{job}".ToLowerInvariant();

    /// <summary>Each hero twice: for the board, and under a name that ends in "_fine" for the panels.</summary>
    public static void Make(string folder) => Parallel.ForEach(All, hero =>
    {
        Save(BoardDetail, "");
        Save(PanelDetail, "_fine");

        void Save(float detail, string ending)
        {
            var model = new ModelFile(Build(hero.Race, hero.Job, detail), Anchors, HeroClips.Of(hero.Job));
            model.Save(Path.Combine(folder, NameOf(hero.Race, hero.Job) + ending + ".glb"));
        }
    });

    public static Mesh Build(Race race, Job job, float detail = BoardDetail)
    {
        var builder = new MeshBuilder(detail);
        HeroBody.Add(builder, race, job);
        RaceParts.Add(builder, race);
        JobParts.Add(builder, race, job);
        return builder.Build().WithoutHidden().Shaded();
    }
}
