using Orveline.Client.DevTools;
using Orveline.Engine;

namespace Orveline.Game;

/// <summary>Sends a table of the content, as its file is now, to the scene for developers that runs on this machine.</summary>
internal static class TableSender
{
    private const int Connections = 8;

    // The rows as JSON texts. They lie in the table itself or in groups, and have their id in a cell or as the key.
    private const string Rows = """
        local sheet, rows = ..., {}
        local function collect(id, row)
            if type(next(row)) == "string" then
                row.sheet, row.id = sheet, row.id or id
                rows[#rows + 1] = require "cjson".encode(row)
            else
                for key, inner in pairs(row) do collect(id or key, inner) end
            end
        end
        collect(nil, require("common." .. sheet))
        return rows
        """;

    /// <summary>Tells on the terminal what became of it. The result is the program's exit code.</summary>
    /// <param name="content">where the built content lies</param>
    public static int Send(string file, string content)
    {
        try
        {
            var count = SendRows(file, content);
            Console.WriteLine($"{file}: {count} rows sent");
            return 0;
        }
        catch (Exception error) when (error is IOException or LuaException or AggregateException)
        {
            Console.Error.WriteLine($"{file}: {((error as AggregateException)?.InnerExceptions[0] ?? error).Message}");
            return 1;
        }
    }

    private static int SendRows(string file, string content)
    {
        if (HttpListen.Tables.All(table => table.Name != Path.GetFileNameWithoutExtension(file)))
            throw new IOException($"a running game takes {string.Join(", ", HttpListen.Tables.Select(table => table.Name))}");

        var rows = Read(Path.GetFullPath(file), content);
        using var client = new HttpClient(new SocketsHttpHandler { MaxConnectionsPerServer = Connections });
        var address = HttpListenTest.Addresses.FirstOrDefault(address => Listens(client, address))
            ?? throw new IOException("no scene is running that takes tables: ./play --scene heroes");

        // One first: when the scene has no use for this table, once is enough to hear it.
        Post(client, address, rows[0]).Wait();
        Task.WhenAll(rows.Skip(1).Select(row => Post(client, address, row))).Wait();
        return rows.Length;
    }

    private static string[] Read(string file, string content)
    {
        var files = new TableFiles(Path.GetDirectoryName(file)!) { PackagesOnly = true };
        files.AddPackage("lua_common", content + "/packaged/orveline/lua/lua_common.vesdat");
        using var lua = new LuaRuntime(files);
        var rows = (LuaTable)((LuaFunction)lua.Run($"return function(...) {Rows} end", "rows")[0]!).Call(Path.GetFileNameWithoutExtension(file))[0]!;
        return Array.ConvertAll(rows.Items(), static row => (string)row!);
    }

    private static bool Listens(HttpClient client, string address)
    {
        try
        {
            using var answer = client.GetAsync(address).Result;
            return true;
        }
        catch (AggregateException)
        {
            return false;
        }
    }

    private static async Task Post(HttpClient client, string address, string row)
    {
        using var answer = await client.PostAsync(address + "fight", new StringContent(row));
        var text = await answer.Content.ReadAsStringAsync();
        if (text != "0") throw new IOException(text);
    }

    /// <summary>The tables of one folder, and beside them those that were built from something else.</summary>
    private sealed class TableFiles(string folder) : ScriptFiles
    {
        public override byte[]? Read(string name)
        {
            var file = Path.Combine(folder, Path.GetFileName(name));
            return File.Exists(file) ? File.ReadAllBytes(file) : base.Read(name);
        }
    }
}
