/*
 * Follows a real-name check from the script's event to the web service and back, and then repeats
 * it with the service gone. The name holds a space and an ampersand, which would break the query
 * if they weren't escaped.
 */
namespace Orveline.Client.Tests.Net;

public class RealNameTests
{
    [Fact]
    public void NameAndNumberReachTheServiceWholeAndNothingElse()
    {
        using var game = new ClientGame("""
            function check() LuaCallCS.dispatchEventToCs("requestAuthentication", { id = "110101200001010017", name = "小 花&co" }) end
            local remember = luaReceiveEvent
            function luaReceiveEvent(type, data)
                if type == "requestAuthenticationResult" then answer = data[1] .. " for " .. data[2] end
                remember(type, data)
            end
            function lastAnswer() return answer end
            """);
        using var service = new WebServer(answer => answer.OutputStream.Write("valid"u8));
        // The path begins with a slash of its own, so the one at the end of the address is taken
        // off.
        Addresses.Set("realNameService", service.Address.TrimEnd('/'));
        Environment.SetEnvironmentVariable("ORVELINE_REAL_NAME_CODE", "0123456789abcdef0123456789abcdef");

        ClientGame.Ask("check");
        Assert.Equal("valid for 110101200001010017", ClientGame.Ask("lastAnswer"));
        Assert.Equal(
            ("/chinadatapay/1882?idcard=110101200001010017&name=%E5%B0%8F%20%E8%8A%B1%26co", "APPCODE 0123456789abcdef0123456789abcdef"),
            service.Last);

        // After a failure the scripts hear nothing, and the log no name.
        service.Dispose();
        ClientGame.Ask("check");
        // The count is still 1 from the first check. The log must name the failure without the
        // number or the escaped name from the query.
        Assert.Equal(1, ClientGame.CountOf("requestAuthenticationResult"));
        Assert.True(game.HasLogged("real-name check"));
        Assert.False(game.HasLogged("1101012000"));
        Assert.False(game.HasLogged("%E8%8A%B1"));
    }
}
