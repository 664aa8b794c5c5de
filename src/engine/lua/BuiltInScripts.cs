using System.Reflection;

namespace Orveline.Engine;

/// <summary>Scripts that are built into a program, under their names.</summary>
public sealed class BuiltInScripts(Assembly program) : ScriptFiles
{
    public override byte[]? Read(string name)
    {
        using var source = program.GetManifestResourceStream(name);
        if (source == null) return null;

        var text = new byte[source.Length];
        source.ReadExactly(text);
        return text;
    }
}
