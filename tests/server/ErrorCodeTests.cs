/*
 * Compares the name of each public field in ErrorCodes, and of each Refusal but None, with the
 * "property" text of the ErrorCodeConf row that has its number, so a code without a matching row
 * fails.
 */
using System.Reflection;
using Orveline.Server.Matches;

namespace Orveline.Server.Tests;

public class ErrorCodeTests
{
    [Fact]
    public void TheClientHasATextForEachReason()
    {
        using var tables = new ContentTables();
        var texts = tables["ErrorCodeConf"];
        var codes = typeof(ErrorCodes).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (field.Name, Code: (int)field.GetValue(null)!))
            .Concat(Enum.GetValues<Refusal>().Where(refusal => refusal != Refusal.None).Select(refusal => (Name: refusal.ToString(), Code: (int)refusal)));

        Assert.All(codes, reason => Assert.Equal(reason.Name, texts.Row((long)reason.Code).Text("property")));
    }
}
