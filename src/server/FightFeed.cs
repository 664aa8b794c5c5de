using Google.Protobuf;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>
/// The messages of one match to one player. They are numbered from 1, so that the client notices what got
/// lost, and kept, so that it can have them again.
/// </summary>
public sealed class FightFeed(Player player)
{
    private const uint UnknownNumber = 1;
    private const int MostAtOnce = 1024;

    private readonly List<BattleMiss> _sent = [];
    private Client? _client = player.Client;

    internal IReadOnlyList<BattleMiss> Sent => _sent;

    public void Push(string route, IMessage message)
    {
        var topic = $"{_sent.Count + 1}/{route}";
        _sent.Add(new BattleMiss { MsgType = topic, MsgContent = message.ToByteString() });
        // Who comes back is first told how things stand.
        if (player.Client == _client) player.Push(topic, message);
    }

    /// <summary>The player is back and knows how things stand: from here on the new connection gets the messages.</summary>
    public void GoOn() => _client = player.Client;

    /// <summary>Sends again what the client misses: so many numbers at most, in their order.</summary>
    internal void Repeat(BattleMissReq request)
    {
        var response = new BattleMissRsp();
        if (IsList(request.Indexs))
            response.Msgs.AddRange(request.Indexs.Select(number => _sent[(int)number - 1]));
        else
            response.ErrorCode = UnknownNumber;
        player.Push(MessageType.SC_BATTLE_MISS_PACKAGE_RESPONSE, response);
    }

    private bool IsList(IList<ulong> numbers)
    {
        if (numbers.Count > MostAtOnce) return false;
        var last = 0ul;
        foreach (var number in numbers)
        {
            if (number <= last || number > (ulong)_sent.Count) return false;
            last = number;
        }

        return true;
    }
}
