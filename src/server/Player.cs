using Google.Protobuf;
using Orveline.Protocol;
using Protobuf;

namespace Orveline.Server;

/// <summary>Somebody with an account, whether connected or not.</summary>
public sealed class Player(long id, UserInfo info)
{
    public long Id { get; } = id;

    public string Name => Info.UserName;

    public UserInfo Info { get; } = info;

    /// <summary>The player's connection, if there is one.</summary>
    public Client? Client
    {
        get;
        internal set
        {
            field = value;
            Changed?.Invoke(this);
        }
    }

    /// <summary>Who isn't connected has left the game, and didn't only lose the connection.</summary>
    internal bool HasLeft { get; set; }

    /// <summary>The numbered messages of the fight that the player is in.</summary>
    public FightFeed? Fight
    {
        get;
        set
        {
            field = value;
            Changed?.Invoke(this);
        }
    }

    /// <summary>Something that others see: the player has come or gone, looks different, or a match has begun or ended.</summary>
    internal event Action<Player>? Changed;

    /// <summary>Shows a hero as the player's own.</summary>
    internal void Show(string icon)
    {
        Info.HeadIcon = icon;
        Changed?.Invoke(this);
    }

    /// <summary>Tells the client something. Who isn't connected misses it.</summary>
    public void Push(string route, IMessage message) => Client?.Send(route, message);

    /// <summary>Lets the client show one of its texts.</summary>
    /// <param name="values">are set into it</param>
    internal void Notify(string text, params string[] values) =>
        Push(MessageType.SC_CHAT_NOTICE, new ChatNotice { Argus = { new ChatNoticeArgus { LanguageId = text, Argus = { values } } } });

    /// <summary>Sends the player away; the client closes the connection itself when it has read why.</summary>
    public void KickOut(TickoutType reason)
    {
        Push(MessageType.SC_USER_KICKOUT, new UserTickout { Type = reason });
        Client?.Leave();
    }
}
