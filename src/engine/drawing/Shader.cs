using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// A named way to paint surfaces. <see cref="ShaderText"/> says how its text is written; the engine's own
/// ones lie in the folder "shaders", and content registers more.
/// </summary>
public sealed class Shader
{
    private static readonly Dictionary<string, Shader> ByName = [];

    private readonly Dictionary<string, ShaderProgram> _programs = [];

    private Shader(string name, ShaderText text) => (Name, Text) = (name, text);

    /// <summary>Magenta: stands in for what is missing or broken.</summary>
    public static Shader Placeholder => Find("placeholder");

    public string Name { get; }

    internal ShaderText Text { get; }

    /// <summary>
    /// The shader of this name; the placeholder, and an error in the log, when there is none. From any thread:
    /// models are read beside the game.
    /// </summary>
    public static Shader Find(string name)
    {
        lock (ByName)
        {
            if (ByName.TryGetValue(name, out var shader)) return shader;
            if (ShaderText.OwnText(name) is { } text) return Register(name, text);
        }

        Log.Error($"shader \"{name}\": there is none of this name");
        return Placeholder;
    }

    /// <summary>The same as <see cref="Find"/>, under the name by which templates read values.</summary>
    public static Shader Parse(string name) => Find(name);

    /// <summary>Makes a shader known by a name; an older one of that name is replaced for materials made from now on.</summary>
    public static Shader Register(string name, string text)
    {
        lock (ByName)
        {
            try
            {
                return ByName[name] = new Shader(name, ShaderText.Parse(name, text));
            }
            catch (InvalidDataException exception)
            {
                Log.Error(exception.Message);
                return ByName[name] = Placeholder;
            }
        }
    }

    public override string ToString() => Name;

    internal Vector4 DefaultOf(string property) => Text.Properties.FirstOrDefault(known => known.Name == property)?.Default ?? Vector4.Zero;

    /// <summary>The program for a set of switches, compiled when it is first needed.</summary>
    internal ShaderProgram Program(string switches)
    {
        if (_programs.TryGetValue(switches, out var program) && program.IsAlive) return program;
        program = ShaderProgram.Compile(this, switches) ?? Placeholder.Program(switches);
        return _programs[switches] = program;
    }
}
