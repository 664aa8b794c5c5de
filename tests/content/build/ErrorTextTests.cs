/*
 * Compares the codes the server can refuse with, both constants and Refusal values, with the rows
 * of the client's ErrorCodeConf. A code without a row must still give a text that contains its
 * number.
 */
using System.Globalization;
using System.Reflection;
using Orveline.Client;
using Orveline.Server;
using Orveline.Server.Matches;

namespace Orveline.Content.Tests.Build;

public class ErrorTextTests
{
    [Fact]
    public void ThePlayerIsToldWhyTheServerRefuses()
    {
        using var game = BuiltContent.StartGame();
        BuiltContent.LoadMain(game);
        var codes = typeof(ErrorCodes).GetFields(BindingFlags.Public | BindingFlags.Static).Select(code => (int)code.GetRawConstantValue()!)
            .Concat(Enum.GetValues<Refusal>().Where(refusal => refusal != Refusal.None).Select(refusal => (int)refusal));
        // Lua keys arrive as plain objects, so they become int before they are compared.
        var texts = CsCallLua.getConfData("ErrorCodeConf")!.Select(row => Convert.ToInt32(row.Key, CultureInfo.InvariantCulture)).ToHashSet();

        Assert.DoesNotContain(codes, code => !texts.Contains(code));
        // A code from a newer server.
        Assert.Contains("98765", CsCallLua.GetErrorCodeText(98765));
    }
}
