using Orveline.Engine;

namespace Orveline.Server;

/// <summary>
/// The tables of the content, built into the server: it plays by the numbers that the clients show. Whoever reads them
/// keeps what he needs and closes them.
/// </summary>
internal sealed class ContentTables : IDisposable
{
    private readonly LuaRuntime _lua = new(new BuiltInScripts(typeof(ContentTables).Assembly));

    /// <summary>The table of this name, as the scripts get it.</summary>
    public TableRow this[string name] => new(name, (LuaTable)_lua.Run($"return require \"common.{name}\"", name)[0]!);

    public void Dispose() => _lua.Dispose();
}
