using System.Globalization;
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// The view of a hero's or avatar's model: leads from a ray's hit back to the role, and changes how the model looks.
/// <para>
/// The first child of the model holds its parts, each with a bending mesh whose material is called like the part.
/// A look takes the place of the one before; <see cref="recoveryOriginShader"/> brings back the model's own. Other bodies
/// can be shown in its place, each a child called by the id of its model.
/// </para>
/// </summary>
[ScriptVisible]
public sealed class RoleBindler : Component
{
    public const int RoleLayer = 8;

    private const string MainTexture = "_MainTex";
    private const string RampTexture = "_RampTex";
    private const string GreyShader = "Custom/Effects/RimLighting";
    private const float FreezeSeconds = 0.5f;

    // Resource ids of the pictures that the looks are made of.
    private const string Ramp = "WenliRamp_png";
    private const string EndRamp = "Wenli_000015_daz_tga";

    // Children of a model that aren't bodies.
    private static readonly string[] _nodes = ["effect", "headPos", "zero", "hurt"];

    private readonly Dictionary<string, Material> _materials = [];
    private readonly Dictionary<SkinnedRenderer, IReadOnlyList<Material>> _originMaterials = [];
    private (bool IsOwn, uint Stars) _owner;

    // The body that is shown in the place of the own one, and what it hides.
    private SceneObject? _otherBody;
    private SceneObject[] _ownBody = [];

    public static Colour ownSide { get; } = Colour.Parse("3A78DC");

    public static Colour enemySide { get; } = Colour.Parse("DB3D34");

    /// <summary>For one, two and three stars.</summary>
    public static IReadOnlyList<Colour> starColours { get; } = [Colour.Parse("C07A48"), Colour.Parse("DDE6F2"), Colour.Parse("FFCB3C")];

    public ClipPlayer? animatorPlayer { get; private set; }

    /// <summary>Plays a row of clips, on models whose template has it.</summary>
    public StoreAnimatorPlayer? s_animatorPlayer => Object.Get<StoreAnimatorPlayer>();

    /// <summary>Configuration id of the role.</summary>
    public int confId { get; set; }

    public int showIndex { get; set; }

    public uint serverId { get; set; }

    /// <summary>Whom the role belongs to.</summary>
    public string userId { get; set; } = "";

    public int gridId { get; set; }

    private Transform? body => _otherBody.Exists() ? _otherBody.Transform : Transform.ChildCount > 0 ? Transform.GetChild(0) : null;

    private IEnumerable<SkinnedRenderer> renderers => (_otherBody.Exists() ? _otherBody : Object).GetAllInChildren<SkinnedRenderer>(includesInactive: true);

    public void show() => Object.SetActive(true);

    public void hide() => Object.SetActive(false);

    public Transform? findNode(string path) => Transform.Find(path);

    // ---- Bodies ----

    /// <summary>The own body is hidden until <see cref="showOwnBody"/>.</summary>
    /// <param name="template">makes a model like this one, if its body isn't here yet</param>
    public void showBody(string modelId, Template? template)
    {
        if ((Transform.Children.FirstOrDefault(child => child.Name == modelId) ?? copyBody(modelId, template)) is not { } other) return;

        showOwnBody();
        _ownBody = [.. Transform.Children.Where(child => child.IsSelfActive && child != other && !_nodes.Contains(child.Name))];
        foreach (var part in _ownBody) part.SetActive(false);
        _otherBody = other;
        (other.Transform.LocalPosition, other.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        other.SetActive(true);
        takeBody(other);
        showOwner(_owner.IsOwn, _owner.Stars);
    }

    public void showOwnBody()
    {
        if (_otherBody.Exists()) _otherBody.SetActive(false);
        foreach (var part in _ownBody) part.SetActive(true);
        (_otherBody, _ownBody) = (null, []);
        animatorPlayer = Object.GetInChildren<ClipPlayer>(includesInactive: true);
    }

    private SceneObject? copyBody(string modelId, Template? template)
    {
        if (template?.Create() is not { } model) return null;

        var copy = model.Transform.ChildCount > 0 ? model.Transform.GetChild(0) : null;
        copy?.SetParent(Transform, keepsWorldPose: false);
        model.Destroy();
        if (copy != null) copy.Object.Name = modelId;
        return copy?.Object;
    }

    private void takeBody(SceneObject taken)
    {
        foreach (var part in taken.GetAllInChildren<Transform>(includesInactive: true)) part.Object.Layer = RoleLayer;
        animatorPlayer = taken.GetInChildren<ClipPlayer>(includesInactive: true);
        foreach (var renderer in taken.GetAllInChildren<SkinnedRenderer>(includesInactive: true)) _originMaterials.TryAdd(renderer, renderer.Materials);
    }

    // ---- A further layer over the main part ----

    /// <summary>Lays a glowing material over the model.</summary>
    public void addMat(string effectName, Material mat)
    {
        _materials.TryAdd(effectName, mat);
        if (renderers.FirstOrDefault() is not { } renderer) return;

        var present = renderer.Materials;
        if (present.Any(material => baseName(material) == baseName(mat))) return;

        mat.SetTexture(MainTexture, present.LastOrDefault(isMain)?.MainTexture);
        mat.SetColour("_MainColor", new Colour(1, 0.686f, 0));
        mat.SetColour("_RimColor", new Colour(4.5442357f, 3.1403158f, 0));
        mat.SetFloat("_RimPower", 1);
        renderer.SharedMaterials = [.. present, mat];
    }

    public void removeMat(string effectName)
    {
        if (!_materials.TryGetValue(effectName, out var mat))
        {
            Log.Error($"当前角色{serverId}身上没有增加对应效果{effectName}");
            return;
        }

        if (renderers.FirstOrDefault() is { } renderer)
            renderer.SharedMaterials = [.. renderer.SharedMaterials.Where(material => baseName(material) != baseName(mat))];
    }

    // ---- Whose it is ----

    /// <summary>The colours of the stand: whose hero it is, and how many stars it has.</summary>
    /// <param name="stars">1 to 3; others change nothing.</param>
    public void showOwner(bool isOwn, uint stars)
    {
        _owner = (isOwn, stars);
        foreach (var material in _originMaterials.Values.SelectMany(own => own))
        {
            material.SetColour("_TeamColor", isOwn ? ownSide : enemySide);
            if (stars >= 1 && stars <= starColours.Count) material.SetColour("_StarColor", starColours[(int)stars - 1]);
        }
    }

    // ---- Looks ----

    /// <param name="color">Red, green, blue and alpha from 0 to 255, with commas between.</param>
    /// <param name="outLine">Width of the line; -1 leaves it as it is.</param>
    public void changeOutLineShader(string shaderName, string? color, float outLine)
    {
        if (renderers.FirstOrDefault() is not { } renderer)
        {
            Log.Error($"当前角色找不到skinmeshrender 物体名字：{Object.Name}");
            return;
        }

        if (renderer.Materials.FirstOrDefault(isMain) is not { } material) return;
        material.Shader = Shader.Find(shaderName);
        if (outLine != -1) material.SetFloat("_OutlineFactor", outLine);
        if (color != null) material.SetColour("_OutlineCol", toColour(color));
    }

    public void changeHideSelfShader(
        string shaderName, Colour mainColor, bool enableRampon, Vector2 RampTextScale, float intensity,
        Colour rimColor, float rimPower, float transparent, float u_sp)
    {
        var rim = new Colour(rimColor.R * intensity, rimColor.G * intensity, rimColor.B * intensity, rimColor.A);
        changeLook(shaderName, look =>
        {
            look.SetTexture(RampTexture, picture(Ramp));
            setRim(look, mainColor, enableRampon, RampTextScale, rim, rimPower, transparent, u_sp);
        });
    }

    public void changeAssassinShader(string shaderName) => changeLook(shaderName, look =>
        setRim(look, new Colour(1, 0.75f, 0.75f), false, Vector2.One, new Colour(2.8338f, 1.84197f, 2.8338f), 1, 0.5f, 0));

    public void changeEndShader(string shaderName) => changeLook(shaderName, look =>
    {
        look.SetTexture(RampTexture, picture(EndRamp));
        setRim(look, new Colour(0.26f, 0, 0), true, Vector2.One, Colour.White, 1, 0, 0.4f);
    });

    public void changeGaryShader() => changeLook(GreyShader, look =>
    {
        look.SetTexture(RampTexture, picture(Ramp));
        setRim(look, new Colour(0.41f, 0.41f, 0.41f), false, Vector2.One, Colour.Black, 3, 0, 0);
    });

    /// <summary>Freezes over within half a second.</summary>
    public void changeIceShader(string shaderName) => changeLook(shaderName, look =>
    {
        look.SetTexture("_iceTex", picture("ice"));
        look.SetTexture("_iceMask", picture("iceMask"));
        look.SetFloat("_icevalue", 0);
        look.SetFloat("_icelength", 1);
        look.SetFloat("_iceMaskTile", 0.228f);
        look.SetFloat("_fresnelBase", 0);
        look.SetFloat("_fresnelScale", 5);
        look.SetFloat("_fresnelIndensity", 5);
        look.SetColour("_fresnelCol", new Colour(0.6f, 1, 1));
        Tweens.Value(Object, 0, 1, FreezeSeconds, value => look.SetFloat("_icevalue", value));
    });

    public void changeNetherShader(string shaderName) => changeLook(shaderName, mainTexture: "_zhuwenli", configure: look =>
    {
        look.SetTexture("_guangzhao_tex", picture("MatCapDiffuse021"));
        look.SetTexture("_wenli_tex", picture("Wing003_png03"));
        look.SetTexture("_nosie02", picture("liuguang001"));
        look.SetTexture("_nosie01", picture("Noise35t"));
        look.SetFloat("_zhuwenli_int", 1);
        look.SetFloat("_fre_min", -0.8f);
        look.SetFloat("_fre_max", 2.6f);
        look.SetColour("_Fre_Color", new Colour(0.09052415f, 0.5601182f, 1.0806321f));
        look.SetFloat("_Fre_int", 1);
        look.SetFloat("_wenli_u_speed", 0.7f);
        look.SetFloat("_wenli_v_speed", 0);
        look.SetFloat("_goubian_witch", 0.07f);
        look.SetColour("_goubian_Color", new Colour(0.29796898f, 0.794584f, 2.1078546f));
        look.SetVector("_nosie01_t_s", new Vector4(1, 1, 0, -0.1f));
        look.SetColour("_noise01_col", new Colour(0.47415715f, 1.3750558f, 3.0188007f));
        look.SetFloat("_noise01_int", 2);
    });

    /// <summary>Gives the model its own materials back.</summary>
    public void recoveryOriginShader()
    {
        foreach (var (renderer, own) in _originMaterials) renderer.SharedMaterials = own;
    }

    protected override void OnCreated() => takeBody(Object);

    private static void setRim(
        Material look, Colour mainColor, bool enableRampon, Vector2 rampScale, Colour rimColor, float rimPower, float transparent, float u_sp)
    {
        look.SetColour("_MainColor", mainColor);
        look.SetKeyword("_RAMPON_ON", enableRampon);
        look.SetTextureScale(RampTexture, rampScale);
        look.SetColour("_RimColor", rimColor);
        look.SetFloat("_RimPower", rimPower);
        look.SetFloat("_Transparent", transparent);
        look.SetFloat("_U_SP", u_sp);
    }

    /// <summary>Makes one material for the look and gives it to all parts.</summary>
    private void changeLook(string shaderName, Action<Material> configure, string mainTexture = MainTexture)
    {
        if (body is not { } seen) return;

        var look = new Material(shaderName);
        foreach (var part in seen.Children)
        {
            var own = part.Get<SkinnedRenderer>() is { } drawn ? _originMaterials.GetValueOrDefault(drawn)?.LastOrDefault(material => baseName(material) == part.Name) : null;
            if (own == null) continue;

            look.SetTexture(mainTexture, own.MainTexture);
            // Whose hero it is and how many stars it has must be seen in every look.
            look.SetColour("_TeamColor", own.GetColour("_TeamColor"));
            look.SetColour("_StarColor", own.GetColour("_StarColor"));
            configure(look);
            foreach (var renderer in renderers)
            {
                if (_originMaterials.ContainsKey(renderer)) renderer.SharedMaterials = [look];
            }
        }
    }

    private bool isMain(Material material) => Transform.ChildCount > 0 && baseName(material) == Transform.GetChild(0).Object.Name;

    /// <summary>Without the "(Instance)" that a renderer's own copy has behind its name.</summary>
    private static string baseName(Material material) => material.Name.Split('(')[0].Trim();

    private static Texture? picture(string id)
    {
        var texture = (AssetsManager.instance.getAssetsById(id) as Sprite)?.Texture;
        if (texture != null) texture.Repeats = true;
        return texture;
    }

    private static Colour toColour(string text)
    {
        var parts = text.Split(',');
        if (parts.Length < 4)
        {
            Log.Warning("颜色参数不对");
            return Colour.White;
        }

        var values = Array.ConvertAll(parts, part => float.Parse(part, NumberStyles.Float, CultureInfo.InvariantCulture) / 255);
        return new Colour(values[0], values[1], values[2], values[3]);
    }
}
