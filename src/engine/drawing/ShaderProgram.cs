/*
 * Compiles the two stages of a shader, links them, and sends values to the resulting program.
 * Compile gives an instance only when linking worked, and Shader.Program keeps it per set of
 * switches until IsAlive turns false. Use must come before the setters, because uniforms go to
 * whichever program is in use. Values set by name are sent at once, while SetProperties compares a
 * material's numbers with those last sent and skips equal ones.
 */
using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>One compiled form of a shader on the graphics card. Remembers what was set, to send only changes.</summary>
internal sealed unsafe class ShaderProgram
{
    private const int VertexStage = 0x8B31;
    private const int FragmentStage = 0x8B30;

    private readonly uint _id;
    /// <summary>
    /// The id means something only in the graphics session that made it, so the session's number is
    /// kept beside it.
    /// </summary>
    private readonly int _session = GraphicsSession.Number;
    private readonly Dictionary<string, int> _places = [];
    private readonly Vector4[] _sent;
    private readonly int[] _propertyPlaces;
    private readonly IReadOnlyList<ShaderProperty> _properties;

    private ShaderProgram(uint id, IReadOnlyList<ShaderProperty> properties)
    {
        (_id, _properties) = (id, properties);
        _sent = new Vector4[properties.Count];
        // NaN equals nothing, not even itself, so the first SetProperties sends each number, zeros
        // included.
        Array.Fill(_sent, new Vector4(float.NaN));
        // Needs _id, which is why it is set first. A property that the linked program doesn't use
        // gets −1.
        _propertyPlaces = [.. properties.Select(property => PlaceOf(property.Name))];
    }

    /// <summary>Programs die with the window.</summary>
    internal bool IsAlive => _session == GraphicsSession.Number;

    /// <summary>Which frame's values it holds.</summary>
    internal int FrameStamp { get; set; }

    /// <summary>Null, and an error in the log, when the text isn't right.</summary>
    internal static ShaderProgram? Compile(Shader shader, string switches)
    {
        var name = $"shader \"{shader.Name}\"{(switches == "" ? "" : $" with {switches}")}";
        return Compile(name, shader.Text.VertexCode(switches), shader.Text.FragmentCode(switches), shader.Text.Properties);
    }

    internal static ShaderProgram? Compile(string name, string vertexCode, string fragmentCode, IReadOnlyList<ShaderProperty> properties)
    {
        // The result is dropped: only messages from this compilation should reach the error below.
        LibraryLog.Take();
        var vertex = CompileStage(vertexCode, VertexStage);
        var fragment = CompileStage(fragmentCode, FragmentStage);
        // 0 stands for failure in both stages and in the program, so linking is tried only with
        // two good stages.
        var id = vertex == 0 || fragment == 0 ? 0 : Rlgl.LoadShaderProgram(vertex, fragment);
        if (id != 0) return new ShaderProgram(id, properties);

        Log.Error($"{name}: {string.Join("; ", LibraryLog.Take())}");
        return null;
    }

    internal void Use() => Rlgl.EnableShader(_id);

    /// <summary>
    /// Setting a material's property by name would bypass _sent, and SetProperties could then skip
    /// a value that is needed.
    /// </summary>
    internal void Set(string name, float value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Float, 1);

    internal void Set(string name, int value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Int, 1);

    internal void Set(string name, Vector2 value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Vec2, 1);

    internal void Set(string name, Vector3 value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Vec3, 1);

    internal void Set(string name, Vector4 value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Vec4, 1);

    internal void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* data = values) Rlgl.SetUniform(PlaceOf(name), data, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>The whole matrix as four rows for dot().</summary>
    internal void Set(string name, in Matrix4x4 m)
    {
        // System.Numerics multiplies row vectors, so each row sent is a column of the matrix. With
        // M11 = 1, M41 = 5 and the rest of that column 0, the point (2, 0, 0, 1) gives x = 2 + 5 =
        // 7.
        var rows = stackalloc Vector4[]
        {
            new(m.M11, m.M21, m.M31, m.M41), new(m.M12, m.M22, m.M32, m.M42),
            new(m.M13, m.M23, m.M33, m.M43), new(m.M14, m.M24, m.M34, m.M44),
        };
        Rlgl.SetUniform(PlaceOf(name), rows, (int)ShaderUniformDataType.Vec4, 4);
    }

    /// <summary>Matrices that only place and turn: three rows each.</summary>
    internal void SetJoints(ReadOnlySpan<Matrix4x4> joints)
    {
        // Takes 48 bytes of stack per joint. The column left out is 0, 0, 0, 1 for such matrices.
        var rows = stackalloc Vector4[joints.Length * 3];
        for (var i = 0; i < joints.Length; i++)
        {
            ref readonly var m = ref joints[i];
            rows[3 * i] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            rows[3 * i + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            rows[3 * i + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }

        Rlgl.SetUniform(PlaceOf("joints"), rows, (int)ShaderUniformDataType.Vec4, joints.Length * 3);
    }

    internal void SetTexture(string name, uint texture, int slot)
    {
        // Binding affects the active slot, so that is chosen first; slot 0 is made active again
        // for code that binds without choosing.
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Set(name, slot);
        Rlgl.ActiveTextureSlot(0);
    }

    /// <summary>Sends the values of a material: its own, or else the shader's.</summary>
    internal void SetProperties(Material material)
    {
        // Only textures in use count. A sixth would get slot 5, where SceneryShot puts its
        // picture.
        var slot = 0;
        for (var i = 0; i < _properties.Count; i++)
        {
            var property = _properties[i];
            if (_propertyPlaces[i] < 0) continue;
            if (property.IsTexture)
            {
                SetTexture(property.Name, material.GetTexture(property.Name)?.OnCard.Id ?? Rlgl.GetTextureIdDefault(), slot++);
                continue;
            }

            var value = material.GetVector(property);
            // Compares with the last material drawn by this program, so materials with equal
            // values cost nothing here.
            if (value == _sent[i]) continue;
            _sent[i] = value;
            Rlgl.SetUniform(_propertyPlaces[i], &value, (int)TypeOf(property), 1);
        }
    }

    private static ShaderUniformDataType TypeOf(ShaderProperty property) => property.Type switch
    {
        "float" => ShaderUniformDataType.Float,
        "vec2" => ShaderUniformDataType.Vec2,
        "vec3" => ShaderUniformDataType.Vec3,
        _ => ShaderUniformDataType.Vec4,
    };

    private static uint CompileStage(string code, int stage)
    {
        fixed (byte* text = Encoding.UTF8.GetBytes(code + '\0')) return Rlgl.CompileShader((sbyte*)text, stage);
    }

    private int PlaceOf(string name)
    {
        if (_places.TryGetValue(name, out var place)) return place;
        // Unknown names are remembered too, as −1, which OpenGL ignores when setting. The added
        // zero ends the text for C.
        fixed (byte* text = Encoding.UTF8.GetBytes(name + '\0')) return _places[name] = Rlgl.GetLocationUniform(_id, (sbyte*)text);
    }
}
