using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using System.Text.Json.Nodes;
using Orveline.Engine;
using Orveline.Server.Fights;

namespace Orveline.Game.Lab;

/// <summary>Answers what the test scenes ask, by the rules of the game's own server. It lives as long as the program.</summary>
internal static class TestServer
{
    private const int CellCount = 64;

    private static readonly FightRules Rules = new()
    {
        LongestTime = 0, RageTime = 0, FullMana = 0, ManaOfAttack = 0, ManaOfHealth = 0, LeapTime = 0, Slowness = 0, CourageTime = 0,
        BurnTicks = 0, WoundedBelow = 0, BounceRange = CellCount,
    };

    private static readonly Skill Blow = new() { Id = 0, IsPlain = true, Time = 0, HitTime = 0, Range = 0 };

    private static readonly Lazy<string> Started = new(Start);

    /// <summary>Without a slash at the end.</summary>
    public static string Address => Started.Value;

    private static string Start()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        var address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}";
        probe.Stop();

        var listener = new HttpListener();
        listener.Prefixes.Add(address + "/");
        listener.Start();
        _ = Task.Run(() => Serve(listener));
        return address;
    }

    private static async Task Serve(HttpListener listener)
    {
        while (true)
        {
            var context = await listener.GetContextAsync();
            try
            {
                context.Response.Close(Answer(context.Request), willBlock: false);
            }
            catch (Exception error)
            {
                context.Response.Close(ToJson(error.Message, ""), willBlock: false);
            }
        }
    }

    private static byte[] Answer(HttpListenerRequest request)
    {
        // The scripts lie in archives of this kind.
        if (request.RawUrl == "/Lua.zip") return File.ReadAllBytes(Device.Current.PackagedFolder + "/orveline/lua/lua_common.vesdat");

        var question = JsonNode.Parse(request.InputStream)!.AsObject();
        var cells = request.RawUrl == "/sort" ? Sort(question["roles"]!.AsArray()) : [FindCell(question)];
        return ToJson("0", string.Join(',', cells));
    }

    private static byte[] ToJson(string errorCode, string result) => JsonSerializer.SerializeToUtf8Bytes(new { errorCode, result });

    /// <summary>The cell that a shot springs to, and then all in the order in which it would. Who was hit least comes first.</summary>
    private static IEnumerable<uint> Sort(JsonArray roles)
    {
        var fight = new Fight(Rules, seed: 0);
        foreach (var role in roles)
        {
            var id = (uint)role!["index"]!;
            fight.Add(new FighterInfo(id, (bool)role["self"]! ? 1 : 2, (int)id - 1, 1, 1, 1, 1, Leaps: false, Blow, Blow));
        }

        var effect = fight.Fighters.Find(fighter => fighter.Side == 1)!;
        var order = new List<uint>();
        foreach (var alike in roles.GroupBy(role => (int)role!["attackTimes"]!, role => (uint)role!["index"]!).OrderBy(group => group.Key))
        {
            var others = fight.Fighters.FindAll(fighter => !alike.Contains(fighter.Id));
            while (Targeting.Next(fight, effect, effect.Cell, others) is { } next)
            {
                order.Add(next.Id);
                others.Add(next);
            }
        }

        return order.Take(1).Concat(order);
    }

    /// <summary>So many cells from the caster towards its target; or so many from the target, on the near or the far side.</summary>
    private static uint FindCell(JsonObject question)
    {
        var (move, distance) = ((int)question["moveType"]!, (int)question["distance"]!);
        var (self, target) = ((int)question["selfIndex"]! - 1, (int)question["targetIndex"]! - 1);
        var (from, aim) = move == 1 ? (self, target) : (target, self);
        var reached = Enumerable.Range(0, CellCount).Where(cell => cell != self && cell != target && Cells.Distance(from, cell) == distance).ToList();
        if (reached.Count == 0) throw new ArgumentException("there is no such cell");

        var isFar = move is 3 or 5;
        return (uint)(isFar ? reached.MaxBy(AwayFromAim) : reached.MinBy(AwayFromAim)) + 1;

        int AwayFromAim(int cell) => Cells.Columns(aim, cell) + Cells.Rows(aim, cell);
    }
}
