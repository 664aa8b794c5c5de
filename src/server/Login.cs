using System.Globalization;
using Google.Protobuf;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>
/// Lets players in by name and password. A new name gets an account with the password that it comes with,
/// so a newcomer plays at once. Accounts live as long as the server.
/// </summary>
public sealed class Login
{
    // Texts for these are in the client's content.
    public const int WrongPassword = 171;
    public const int NoName = 227;

    private const int FirstId = 100001;

    private readonly Dictionary<string, Player> _players = [];
    private readonly GameServer _server;

    public Login(GameServer server)
    {
        _server = server;
        server.OnGuest<LoginRequest>(MessageType.CS_USER_LOGIN, Enter);
    }

    /// <summary>A player is in, and has been told so. True: back again after a lost connection.</summary>
    public event Action<Player, bool>? Entered;

    public Player? Find(string name) => _players.GetValueOrDefault(name);

    public Player? FindById(string uid) => _players.Values.FirstOrDefault(player => player.Info.Uid == uid);

    private IMessage Enter(Client client, LoginRequest request)
    {
        if (string.IsNullOrWhiteSpace(request.Account)) return new LoginResponse { ErrorCode = NoName };

        var player = Find(request.Account) ?? Create(request.Account, request.PassWord);
        if (!player.IsPassword(request.PassWord)) return new LoginResponse { ErrorCode = WrongPassword };

        // One place at a time: whoever logs in elsewhere takes it over.
        if (player.Client != client) player.KickOut(TickoutType.Account);
        client.Leave();
        (client.Player, player.Client) = (player, client);
        _server.Log($"{player.Name} is in");
        _server.Post(() => Entered?.Invoke(player, request.Reconnect));
        return new LoginResponse { UnixTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds() };
    }

    private Player Create(string name, string password)
    {
        var player = new Player(name, password, Hall.NewProfile((FirstId + _players.Count).ToString(CultureInfo.InvariantCulture), name));
        _players.Add(name, player);
        return player;
    }
}
