/*
 * Builds the controls around a HeroesScene and turns clicks into calls on it. Build makes the
 * sheet, and the constructor fills two frames from the scene's current hero, so one must have been
 * picked before. Handlers ask the scene for its hero at the time of the click, because picking a
 * hero or changing the stars replaces it. After such a change the remembered look is put on the
 * new view, and Pick also moves the mark and rewrites the texts.
 */
using System.Numerics;
using Orveline.Client;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Game.Gallery;
using static Orveline.Game.Gallery.WidgetMaker;

namespace Orveline.Game.Heroes;

/// <summary>The controls of the heroes' scene: on the left who, on the right what. Laid out for 1280 x 720.</summary>
internal sealed class HeroesPanel
{
    /// <summary>
    /// Ids run on from here without a gap: the 36 from 10001 to 10036 must all have data.
    /// </summary>
    private const uint FirstHero = 10001;
    private const int Side = 6;

    private const string RimShader = "Custom/Effects/RimLighting";
    private const string OutlineShader = "Custom/CubeReflecFlowOutLine";

    /// <summary>
    /// An entry starts from a view that ShowLook has just reset, so the first has nothing to add.
    /// That first entry is also the look in force at the start.
    /// </summary>
    private static readonly (string Name, Action<RoleBindler> Show)[] Looks =
    [
        ("Own", static _ => { }),
        ("Outline", static view => view.changeOutLineShader(OutlineShader, "255,214,90,255", 0.07f)),
        ("Ice", static view => view.changeIceShader("Custom/Effects/Ice")),
        ("Nether", static view => view.changeNetherShader("Custom/Effects/Nether")),
        ("Grey", static view => view.changeGaryShader()),
        ("Assassin", static view => view.changeAssassinShader(RimShader)),
        ("Ghost", static view => view.changeHideSelfShader(RimShader, new Colour(0, 0, 1), true, new Vector2(1, 2), 3, new Colour(0, 1, 1), 8, 1, 0.8f)),
        ("Rage", static view => view.changeHideSelfShader(RimShader, new Colour(1, 0.57f, 0), false, Vector2.One, 2, new Colour(3, 2, 0), 3, 0, 0)),
        ("End", static view => view.changeEndShader(RimShader)),
    ];

    private readonly HeroesScene _scene;
    private readonly SceneObject _sheet;
    private readonly Text _name;
    private readonly Text _kind;
    private readonly Text _skill;
    /// <summary>
    /// The one mark on the chosen hero's cell. AddHeroes makes it, and Pick moves it from cell to
    /// cell.
    /// </summary>
    private Image? _chosen;
    private Action<RoleBindler> _look = Looks[0].Show;

    private HeroesPanel(HeroesScene scene, SceneObject sheet)
    {
        (_scene, _sheet) = (scene, sheet);
        var left = AddFrame(14, 300, 478);
        AddHeroes(left);
        _name = Label(left, "", 24, Look.Value, 16, 308, 268, 30);
        _kind = Label(left, "", 14, Look.PaleCream, 16, 338, 268, 20);
        _skill = Label(left, "", 15, Look.Cream, 16, 362, 268, 98, TextAlignment.UpperLeft);
        _skill.ShrinksToFit = true;

        // Leaves the same margin of 14 at the right edge as the other frame has at the left: x is
        // 1040.
        var right = AddFrame(1280 - 14 - 226, 226, 692);
        AddDeeds(right);
        AddStars(right);
        AddClips(right);
        AddLooks(right);
        AddSpeed(right);
        Describe();
    }

    /// <summary>
    /// The new panel is stored nowhere; the handlers that it gives to the controls keep it alive.
    /// </summary>
    public static void Build(HeroesScene scene)
    {
        var sheet = new SceneObject("sheet", Canvas(), isRect: true);
        sheet.Rect.SizeDelta = new Vector2(1280, 720);
        _ = new HeroesPanel(scene, sheet);
    }

    private SceneObject AddFrame(float x, float width, float height)
    {
        DropShadow(_sheet, x, 14, width, height);
        return Frame(_sheet, "frame", "fill-felt-dark", x, 14, width, height);
    }

    /// <summary>A row for each job, a column for each race.</summary>
    private void AddHeroes(SceneObject panel)
    {
        const float Size = 44;
        for (var i = 0; i < Side * Side; i++)
        {
            var id = FirstHero + (uint)i;
            var data = StageHero.DataOf(id);
            // The remainder gives the column and the quotient the row: i = 7 is hero 10008 in the
            // second column of the second row, at 61, 66.
            var cell = Node(panel, data.nameId, 16 + i % Side * 45, 20 + i / Side * 46, Size, Size);
            Picture(cell, $"tile-{data.quality}", 0, 0, Size, Size);
            var head = Node(cell, "head", 2, 2, Size - 4, Size - 4);
            // The portrait is named after the second part of the model's id, so the id must
            // contain a slash: "a/b" gives b_head.png.
            head.Add(new Image { Sprite = Assets.Load<Sprite>($"portraits/{data.currentFightModelId!.Split('/')[1]}_head.png"), IsRaycastTarget = false });
            cell.Add(new Button { Content = head.Rect, Clicked = () => Pick(id, cell) });
            // The scene's hero must be among the 36, or no mark would exist for the line after the
            // loop and for Pick.
            if (id == _scene.Hero.Data.configId) _chosen = Picture(cell, "done", 27, 27, 18, 18);
        }

        _chosen!.IsRaycastTarget = false;
    }

    private void AddDeeds(SceneObject panel)
    {
        Button(panel, "blue", "Skill", 16, 18, 96, 42).Clicked = () => _scene.Cast(1);
        Button(panel, "ivory", "Attack", 116, 18, 96, 42).Clicked = () => _scene.Cast(0);
        Label(panel, "Targets", 14, Look.PaleCream, 18, 66, 70, 30);
        // Sits on the panel itself, so the choices below count from the panel's corner. Stars and
        // looks get nodes of their own, which keeps the three groups apart.
        var group = panel.Add<ToggleGroup>();
        // Ends at 3 because the scene has three opponents, and Cast takes this many from their
        // list.
        for (var i = 1; i <= 3; i++)
        {
            var count = i;
            Choice(group, 50 + i * 41, 66, 38, isOn: i == _scene.Targets, () => _scene.Targets = count, (face, colour) => Caption(face, $"{count}", colour));
        }
    }

    private void AddStars(SceneObject panel)
    {
        Label(panel, "Stars", 14, Look.PaleCream, 18, 104, 70, 30);
        var group = Node(panel, "stars", 0, 0, 0, 0).Add<ToggleGroup>();
        string[] metals = ["copper", "silver", "gold"];
        for (var i = 0; i < metals.Length; i++)
        {
            var (stars, metal) = (i + 1, metals[i]);
            Choice(group, 91 + i * 41, 104, 38, isOn: stars == _scene.Stars, () => SetStars(stars), (face, _) => Picture(face, $"star-{metal}", 8, 4, 22, 22).IsRaycastTarget = false);
        }
    }

    private void AddClips(SceneObject panel)
    {
        Label(panel, "Clips", 16, Look.Heading, 18, 144, 190, 22);
        // Read once, from the hero present when the panel is built. Two columns of up to 12 clips
        // end at 370, just above the heading of the looks.
        var clips = _scene.Hero.Clips.ToArray();
        for (var i = 0; i < clips.Length; i++)
        {
            var clip = clips[i];
            // The underscores go from the label alone; Play gets the name unchanged.
            Button(panel, "ivory", clip.Replace('_', ' '), 16 + i % 2 * 100, 168 + i / 2 * 34, 96, 32, 14).Clicked = () => _scene.Hero.Play(clip);
        }
    }

    private void AddLooks(SceneObject panel)
    {
        Label(panel, "Looks", 16, Look.Heading, 18, 376, 190, 22);
        var group = Node(panel, "looks", 0, 0, 0, 0).Add<ToggleGroup>();
        for (var i = 0; i < Looks.Length; i++)
        {
            var (name, show) = Looks[i];
            Choice(group, 16 + i % 2 * 100, 400 + i / 2 * 34, 96, isOn: i == 0, () => ShowLook(show), (face, colour) => Caption(face, name, colour));
        }
    }

    /// <summary>
    /// The scene makes the same hero anew with the other stars, which loses the look. The texts
    /// stay right, as the id does not change.
    /// </summary>
    private void SetStars(int stars)
    {
        _scene.SetStars(stars);
        ShowLook(_look);
    }

    private void ShowLook(Action<RoleBindler> show)
    {
        _look = show;
        var view = _scene.Hero.View;
        // The order matters: the reset clears the former look, the next call sets the ground that
        // all looks share, and the chosen look goes on last.
        view.recoveryOriginShader();
        view.changeOutLineShader("Custom/CubeReflecFlow", null, -1);
        show(view);
    }

    private void AddSpeed(SceneObject panel)
    {
        Label(panel, "Speed", 14, Look.PaleCream, 18, 582, 60, 32);
        // The floor keeps time from standing still: 0 at the left end becomes 0.05.
        Slider(panel, 1, 72, 582, 138).Changed = value => Time.Scale = MathF.Max(value, 0.05f);
        Button(panel, "green", "Sixteen fight", 16, 628, 196, 44).Clicked = _scene.TurnFight;
    }

    private void Pick(uint id, SceneObject cell)
    {
        // Without keeping the world pose, the mark has the same place within the new cell as in
        // the old one. The look and the texts come after the scene's Pick, since they need the new
        // hero.
        _chosen!.Transform.SetParent(cell.Transform, keepsWorldPose: false);
        _scene.Pick(id);
        ShowLook(_look);
        Describe();
    }

    private void Describe()
    {
        var data = _scene.Hero.Data;
        _name.Content = TextOf(data.nameId);
        // Shows the first race and the first job, so both lists need at least one entry.
        _kind.Content = $"{TextOf(data.raceNameId[0])} · {TextOf(data.jobNameId[0])} · {data.configId}";
        _skill.Content = TextOf(data.HeroDesc);
    }

    /// <summary>
    /// An id without a text is shown as it is, which makes the gap visible instead of leaving it
    /// blank.
    /// </summary>
    private static string TextOf(string id) => CsCallLua.getTipsText(id) ?? id;
}
