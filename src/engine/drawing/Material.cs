using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// How a surface looks: a shader, and values for the properties that it declares. Names are those of
/// the shader's text. A value that the present shader doesn't know is kept for the next one.
/// </summary>
public sealed class Material
{
    private const string CopyMark = " (Instance)";

    private readonly Dictionary<string, Vector4> _values = [];
    private readonly Dictionary<string, Texture?> _textures = [];

    // Switches that the shader's text asks for with #ifdef; in order, so that the same ones make the same text.
    private readonly SortedSet<string> _keywords = new(StringComparer.Ordinal);
    private readonly string?[] _switches = new string?[32];

    /// <summary>A plain unlit surface, until a template says more.</summary>
    public Material()
        : this("unlit")
    {
    }

    public Material(Shader shader, string? name = null) => (Shader, Name) = (shader, name ?? shader.Name);

    public Material(string shaderName, string? name = null)
        : this(Shader.Find(shaderName), name)
    {
    }

    /// <summary>A copy that can be changed without touching the original.</summary>
    public Material(Material original)
        : this(original.Shader, original.Name)
    {
        foreach (var (name, value) in original._values) _values[name] = value;
        foreach (var (name, texture) in original._textures) _textures[name] = texture;
        _keywords.UnionWith(original._keywords);
    }

    /// <summary>A renderer's own copy is called like the original with " (Instance)" after it.</summary>
    public string Name { get; set; }

    public Shader Shader { get; set; }

    public Texture? MainTexture
    {
        get => GetTexture("_MainTex");
        set => SetTexture("_MainTex", value);
    }

    public Colour Colour
    {
        get => GetColour("_MainColor");
        set => SetColour("_MainColor", value);
    }

    public void SetFloat(string name, float value) => SetVector(name, new Vector4(value));

    public float GetFloat(string name) => GetVector(name).X;

    public void SetVector(string name, Vector4 value)
    {
        _values[name] = value;
        Changes++;
    }

    /// <summary>The value that was set, or else the shader's own.</summary>
    public Vector4 GetVector(string name) => _values.TryGetValue(name, out var value) ? value : Shader.DefaultOf(name);

    public void SetColour(string name, Colour value) => SetVector(name, value.ToVector());

    public Colour GetColour(string name)
    {
        var value = GetVector(name);
        return new Colour(value.X, value.Y, value.Z, value.W);
    }

    public void SetTexture(string name, Texture? texture)
    {
        _textures[name] = texture;
        Changes++;
    }

    public Texture? GetTexture(string name) => _textures.GetValueOrDefault(name);

    /// <summary>How often a texture repeats over the surface.</summary>
    public void SetTextureScale(string name, Vector2 scale)
    {
        var area = GetVector(AreaOf(name));
        SetVector(AreaOf(name), new Vector4(scale, area.Z, area.W));
    }

    public void SetTextureOffset(string name, Vector2 offset)
    {
        var area = GetVector(AreaOf(name));
        SetVector(AreaOf(name), new Vector4(area.X, area.Y, offset.X, offset.Y));
    }

    public void SetKeyword(string keyword, bool isOn)
    {
        if (isOn) _keywords.Add(keyword);
        else _keywords.Remove(keyword);
        Array.Clear(_switches);
        Changes++;
    }

    public override string ToString() => Name;

    /// <summary>Grows with every change of a value.</summary>
    internal int Changes { get; private set; }

    /// <summary>The value for a property of the shader.</summary>
    internal Vector4 GetVector(ShaderProperty property) => _values.TryGetValue(property.Name, out var value) ? value : property.Default;

    /// <summary>Which form of the shader to compile: the keywords, and what the mesh and the frame need.</summary>
    internal string SwitchesFor(DrawForm form) => _switches[(int)form] ??= string.Join(' ', _keywords.Concat(SwitchesOf(form)));

    /// <summary>The one renderer that this copy was made for.</summary>
    internal Renderer? Owner { get; private init; }

    internal Material CopyFor(Renderer owner)
    {
        var copy = new Material(this) { Owner = owner };
        if (!Name.EndsWith(CopyMark, StringComparison.Ordinal)) copy.Name += CopyMark;
        return copy;
    }

    private static IEnumerable<string> SwitchesOf(DrawForm form)
    {
        if (form.HasFlag(DrawForm.Bends)) yield return "BENDS";
        if (form.HasFlag(DrawForm.HasStiffParts)) yield return "STIFF_PARTS";
        if (form.HasFlag(DrawForm.LiveScenery)) yield return "LIVE_SCENERY";
        if (form.HasFlag(DrawForm.OldPicture)) yield return "OLD_PICTURE";
        if (form.HasFlag(DrawForm.Fog)) yield return "FOG";
    }

    // Scale and offset of a texture travel in one vector beside it.
    private static string AreaOf(string texture) => texture + "_ST";
}
