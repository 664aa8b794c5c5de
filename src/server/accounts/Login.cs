using Google.Protobuf;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>
/// Lets players in by name and password. A new name gets an account with the password that it comes with: at once when
/// nobody has played here yet, else when it comes a second time.
/// </summary>
public sealed class Login
{
    private const int LongestName = 32;

    private readonly GameServer _server;

    internal Login(GameServer server)
    {
        _server = server;
        server.OnGuestLater<LoginRequest>(MessageType.CS_USER_LOGIN, Enter);
        server.OnGuestLater<LoginEditPassWordRequest>(MessageType.CS_EDIT_LOGIN_PASSWORD, ChangePassword);
    }

    /// <summary>A player is in, and has been told so. True: back again after a lost connection.</summary>
    public event Action<Player, bool>? Entered;

    private async Task<IMessage?> Enter(Client client, LoginRequest request)
    {
        var error = await Check(client, request);
        if (error != 0) return new LoginResponse { ErrorCode = error };
        // Gone while the password was checked.
        if (!client.IsConnected) return null;

        // One place at a time: whoever logs in elsewhere takes it over.
        var player = _server.Accounts.Find(request.Account)!;
        if (player.Client != client) player.KickOut(TickoutType.Account);
        client.Leave();
        (client.Player, player.Client) = (player, client);
        _server.Log($"{player.Name} is in");
        _server.Post(() => Entered?.Invoke(player, request.Reconnect));
        return new LoginResponse { UnixTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds() };
    }

    private async Task<int> Check(Client client, LoginRequest request)
    {
        var (name, password) = (request.Account, request.PassWord);
        if (string.IsNullOrWhiteSpace(name)) return ErrorCodes.NoName;
        if (name.Length > LongestName) return ErrorCodes.LongName;

        if (_server.Accounts.PasswordOf(name) == null)
        {
            if (client.NewName != name && !request.Reconnect && _server.Accounts.HasAny)
            {
                client.NewName = name;
                return ErrorCodes.NewName;
            }

            var error = _server.Accounts.Create(name, await Task.Run(() => Password.Of(password)));
            if (error != 0) return error;
        }

        // Also for a new account: somebody else may have taken the name meanwhile.
        var kept = _server.Accounts.PasswordOf(name)!;
        return await Task.Run(() => kept.Is(password)) ? 0 : ErrorCodes.WrongPassword;
    }

    private async Task<IMessage?> ChangePassword(Client client, LoginEditPassWordRequest request)
    {
        if (client.Player is not { } player) return null;
        if (request.Account != player.Name) return new Result { ErrorCode = ErrorCodes.NotAllowed };

        var password = await Task.Run(() => Password.Of(request.Password));
        return new Result { ErrorCode = _server.Accounts.SavePassword(player, password) };
    }
}
