using Orveline.Engine;

namespace Orveline.Content.Build;

/// <summary>Lets Lua read the content while it is built.</summary>
internal sealed class ContentScripts(params ContentFiles[] sets) : ScriptFiles
{
    public override byte[]? Read(string name) => sets.FirstOrDefault(files => files.Has(name))?[name];
}
