/*
 * Sets up what the effect tests need: Lua rows, a board with two layers, and templates. "spark" is
 * registered at once, while a request for a template that isn't there lands in onLoadAssets, which
 * counts it and keeps its callback. Arrive then registers "late" and answers the callbacks, so a
 * test decides what happens in between.
 */
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Tests.Roles;

/// <summary>
/// A board with a layer of roles and one for effects, and effect rows whose template "spark" is there; the template
/// "late" comes when <see cref="Arrive"/> is called.
/// </summary>
internal sealed class EffectGame : IDisposable
{
    /// <summary>
    /// FADE is a mark that AddTemplate replaces with a number; the text isn't valid JSON before
    /// that.
    /// </summary>
    private const string Spark = """{ "EffectBindler": { "lifeTime": -2, "delayHideTime": FADE, "hideObjects": ["head"] }, "children": [{ "name": "head" }, { "name": "zero" }] }""";

    private readonly RoleTablesGame _game;
    private readonly List<LoadCallBack> _waiting = [];

    /// <param name="rows">effect rows in Lua, as "[7] = effect { lifeTime = 500 }"</param>
    public EffectGame(string rows, float fadeSeconds = 0, string script = "")
    {
        // Each row gets its key as id, so tests needn't write it; the script runs after the table
        // is filled.
        _game = new RoleTablesGame($"tables.EffectDataConf = {{ {rows} }} for id, row in pairs(tables.EffectDataConf) do row.id = id end {script}");
        Templates.AddAssembly(typeof(EffectBindler).Assembly);
        AddTemplate("spark", fadeSeconds);
        GameFacade.instance.listen(LoadEventType.LOAD_ASSETS_BY_ID, onLoadAssets);

        var board = new SceneObject("board");
        Roles = new SceneObject("roleLayer", board);
        Effects = new SceneObject("effectLayer", board);
    }

    public static EffectManager Manager => EffectManager.instance;

    public SceneObject Roles { get; }

    public SceneObject Effects { get; }

    public int LoadRequests { get; private set; }

    public Transform AddRole(float x, float height = 1)
    {
        var role = new SceneObject("role", Roles);
        role.Transform.Position = new Vector3(x, 0, 0);
        new SceneObject("zero", role);
        // The point that rows name with containerPath "effect"; its height sets where shots start
        // and arrive.
        new SceneObject("effect", role).Transform.LocalPosition = new Vector3(0, height, 0);
        return role.Transform;
    }

    /// <summary>The loader has got the template.</summary>
    public void Arrive()
    {
        // The template must be registered before the callbacks run, as they report it as loaded.
        AddTemplate("late", fadeSeconds: 0);
        foreach (var callBack in _waiting) callBack(true);
        _waiting.Clear();
    }

    public void ExpectError(string text) => _game.ExpectError(text);

    public void Play(float seconds)
    {
        const float Step = 0.05f;
        // Whole frames only: 0.35 seconds are 7 frames. Rounding keeps a quotient just under 7
        // from losing a frame.
        _game.Play((int)MathF.Round(seconds / Step), Step);
    }

    public void Dispose() => _game.Dispose();

    internal static void AddTemplate(string id, float fadeSeconds = 0)
    {
        // The invariant culture writes 0.5 with a point on any machine, as JSON demands.
        var text = Spark.Replace("FADE", fadeSeconds.ToString(System.Globalization.CultureInfo.InvariantCulture));
        AssetsManager.instance.addPathById(id, id);
        AssetsManager.instance.helper.addAssets(id, Template.Parse($"{id}.json", text));
    }

    private void onLoadAssets(AssetRequest request)
    {
        LoadRequests++;
        _waiting.Add((LoadCallBack)request.callBack!);
    }
}
