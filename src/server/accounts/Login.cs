using System.Net;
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

    // However many want to come in, the matches keep most of the machine.
    private const int HashesAtOnce = 2;

    // Nobody waits for a slip of the pen. Who guesses waits a second longer each time, and is never turned away.
    private const int FreeMistakes = 3;
    private const int LongestPause = 5;
    private const int SecondsRemembered = 600;

    private readonly ServerLine _line;
    private readonly Accounts _accounts;
    private readonly SemaphoreSlim _hashing = new(HashesAtOnce);

    // The last that each machine waits for.
    private readonly Dictionary<IPAddress, Task> _hashes = [];

    // Of each machine at each name. Every guess costs its hash, so there are never many within their time.
    private readonly Dictionary<(IPAddress, string), Guesses> _guesses = [];

    internal Login(ServerLine line, Accounts accounts)
    {
        (_line, _accounts) = (line, accounts);
        line.OnGuestLater<LoginRequest>(MessageType.CS_USER_LOGIN, (client, request) => InTurn(client, () => Enter(client, request)));
        line.OnGuestLater<LoginEditPassWordRequest>(
            MessageType.CS_EDIT_LOGIN_PASSWORD, (client, request) => InTurn(client, () => ChangePassword(client, request)));
    }

    /// <summary>A player is in, and has been told so. True: back again after a lost connection.</summary>
    public event Action<Player, bool>? Entered;

    private async Task<IMessage?> Enter(Client client, LoginRequest request)
    {
        var name = _accounts.NameFor(request.Account);
        var error = await Check(client, name, request);
        if (error != 0) return new LoginResponse { ErrorCode = error };
        // Gone while the password was checked.
        if (!client.IsConnected) return null;

        // One place at a time: whoever logs in elsewhere takes it over.
        var player = _accounts.Find(name)!;
        if (player.Client != client) player.KickOut(TickoutType.Account);
        client.Leave();
        (client.Player, player.Client) = (player, client);
        _line.Log($"{player.Name} is in");
        _line.Post(() => Entered?.Invoke(player, request.Reconnect));
        return new LoginResponse { UnixTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds() };
    }

    private async Task<int> Check(Client client, string name, LoginRequest request)
    {
        if (name == "") return ErrorCodes.NoName;
        if (name.Length > LongestName) return ErrorCodes.LongName;

        Password? made = null;
        if (_accounts.PasswordOf(name) == null)
        {
            if (client.NewName != name && !request.Reconnect && _accounts.HasAny)
            {
                client.NewName = name;
                return ErrorCodes.NewName;
            }

            made = await Hash(client, () => Password.Of(request.PassWord));
            var error = _accounts.Create(name, made);
            if (error != 0) return error;
        }

        // Somebody else may have taken the new name meanwhile.
        var kept = _accounts.PasswordOf(name)!;
        if (kept.ToString() == made?.ToString()) return 0;

        return await Try(client, name, kept, request.PassWord) ? 0 : ErrorCodes.WrongPassword;
    }

    private async Task<IMessage?> ChangePassword(Client client, LoginEditPassWordRequest request)
    {
        if (client.Player is not { } player) return null;
        if (_accounts.NameFor(request.Account) != player.Name) return new Result { ErrorCode = ErrorCodes.NotAllowed };

        var password = await Hash(client, () => Password.Of(request.Password));
        return new Result { ErrorCode = _accounts.SavePassword(player, password) };
    }

    // ---- What one client may cost the others ----

    /// <summary>Answers a connection's requests one by one; who is gone before his turn gets no answer.</summary>
    private static async Task<IMessage?> InTurn(Client client, Func<Task<IMessage?>> answer)
    {
        await client.LoginTurn.WaitAsync();
        try
        {
            return await answer();
        }
        catch (OperationCanceledException)
        {
            return null;
        }
        finally
        {
            client.LoginTurn.Release();
        }
    }

    /// <summary>One at a time for each machine: who guesses by many connections at once keeps nobody else out.</summary>
    private async Task<T> Hash<T>(Client client, Func<T> hash)
    {
        var own = HashAfter(_hashes.GetValueOrDefault(client.Address, Task.CompletedTask), client, hash);
        _hashes[client.Address] = own;
        try
        {
            return await own;
        }
        finally
        {
            if (_hashes.GetValueOrDefault(client.Address) == own) _hashes.Remove(client.Address);
        }
    }

    private async Task<T> HashAfter<T>(Task before, Client client, Func<T> hash)
    {
        // Whatever becomes of it.
        await Task.WhenAny(before);
        await _hashing.WaitAsync();
        try
        {
            if (!client.IsConnected) throw new OperationCanceledException();
            return await Task.Run(hash);
        }
        finally
        {
            _hashing.Release();
        }
    }

    /// <summary>One after the other, from however many connections of a machine they come.</summary>
    private async Task<bool> Try(Client client, string name, Password kept, string typed)
    {
        var guesses = GuessesOf(client.Address, name);
        await guesses.Turn.WaitAsync();
        try
        {
            if (client.IsConnected) await Pause(guesses.Next - _line.Schedule.Now);
            var isRight = await Hash(client, () => kept.Is(typed));
            guesses.Wrong = isRight ? 0 : guesses.Wrong + 1;
            guesses.Next = _line.Schedule.Now + Math.Clamp(guesses.Wrong - FreeMistakes, 0, LongestPause);
            return isRight;
        }
        finally
        {
            guesses.Turn.Release();
        }
    }

    private Guesses GuessesOf(IPAddress machine, string name)
    {
        var now = _line.Schedule.Now;
        foreach (var (old, _) in _guesses.Where(guesses => guesses.Value.Next + SecondsRemembered < now)) _guesses.Remove(old);
        if (!_guesses.TryGetValue((machine, name), out var guesses)) _guesses[(machine, name)] = guesses = new Guesses { Next = now };
        return guesses;
    }

    private async Task Pause(double seconds)
    {
        if (seconds <= 0) return;

        var pause = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _line.Schedule.After(seconds, pause.SetResult);
        await pause.Task;
    }

    private sealed class Guesses
    {
        public SemaphoreSlim Turn { get; } = new(1);

        /// <summary>Since the last right one.</summary>
        public int Wrong { get; set; }

        /// <summary>When the next password is looked at, by the server's schedule.</summary>
        public double Next { get; set; }
    }
}
