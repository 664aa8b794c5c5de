using Orveline.Engine;

namespace Orveline.Server;

/// <summary>
/// The tables of the content, built into the server: it plays by the numbers that the clients show. Whoever reads them
/// keeps what he needs and closes them.
/// </summary>
internal sealed class ContentTables : IDisposable
{
    private readonly LuaRuntime _lua = new(new BuiltIn());

    /// <summary>The table of this name, as the scripts get it.</summary>
    public TableRow this[string name] => new(name, (LuaTable)_lua.Run($"return require \"common.{name}\"", name)[0]!);

    public void Dispose() => _lua.Dispose();

    private sealed class BuiltIn : ScriptFiles
    {
        public override byte[]? Read(string name)
        {
            using var source = typeof(ContentTables).Assembly.GetManifestResourceStream(name);
            if (source == null) return null;

            var text = new byte[source.Length];
            source.ReadExactly(text);
            return text;
        }
    }
}
