/*
 * Checks what UserData keeps between two runs and how LogCodeUtils turns error codes into texts. A
 * second UserData over the same folder plays the part of the next start, so what is set on the
 * first must have been stored by then.
 */
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Client.Tests.Net;

public class AccountTests
{
    [Fact]
    public void TheAccountOutlivesTheProgram()
    {
        using var game = new HeadlessGame();
        var first = new UserData { id = "100001", account = "小花", password = "a secret" };
        var device = first.uuId;

        var second = new UserData();

        Assert.Equal(("100001", "小花", "a secret", device), (second.id, second.account, second.password, second.uuId));
        Assert.NotEqual("", device);
        Assert.DoesNotContain("a secret", File.ReadAllText(Path.Combine(Device.Current.PersistentFolder, "preferences.json")));
    }

    [Fact]
    public void APasswordFromBeforeThereWasProtectionIsRead()
    {
        using var game = new HeadlessGame();
        // Written past UserData and thus unprotected: the reader has to hand back as it stands a
        // value that was never protected.
        Preferences.Set("passWord", "plain");

        Assert.Equal("plain", new UserData().password);
    }

    [Fact]
    public void ErrorCodesHaveTextsFromTheScripts()
    {
        using var game = new ClientGame("""tables.ErrorCodeConf = { [171] = { id = 171, property = "WRONG", CN = "wrong" } }""");
        // Announced beforehand, because code 5 has no row in the table and looking it up logs an
        // error.
        game.ExpectError("id：5");

        // 0 is no error: the table isn't even read.
        Assert.Equal("", LogCodeUtils.GetErrcordCode(0));
        Assert.Equal("wrong", LogCodeUtils.GetErrcordCode(171));
        Assert.Equal("", LogCodeUtils.GetErrcordCode(5));
        LogCodeUtils.LogWarningCode(171);
        Assert.True(game.HasLogged("-------errCode=====171,---EnumName=====WRONG---reason=====wrong-------"));
    }
}
