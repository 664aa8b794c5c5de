/*
 * Seats 100 guests over real MQTT connections, brings their matches to the first fight together,
 * and measures delays for ten seconds. During setup and the last part the schedule's speed is 0
 * and Advance moves it by hand; only the watched part runs at speed 1. Afterwards the first
 * guest's match is driven to its end to count what was sent to him. A Guest counts all messages in
 * its receive handler, and Ask pairs a request with its answer by a number at the end of the
 * topic.
 */
using System.Diagnostics;
using Google.Protobuf;
using MQTTnet;
using MQTTnet.Formatter;
using Orveline.Protocol;
using Orveline.Server;
using Orveline.Server.Matches;
using Protobuf;

namespace Orveline.Bench;

/// <summary>
/// A hundred tables whose fights begin at the same moment, each with a player connected: how late the messages leave, and
/// how long a player waits for an answer meanwhile. And what a whole match sends to a player.
/// </summary>
public static class TablesBench
{
    private const int Tables = 100;
    private const int MostMilliseconds = 50;
    private static readonly TimeSpan Watched = TimeSpan.FromSeconds(10);

    public static void Run() => RunAsync().GetAwaiter().GetResult();

    private static async Task RunAsync()
    {
        using var server = GameServer.Start();
        server.Schedule.Speed = 0;
        var players = new List<Guest>();
        for (var i = 0; i < Tables; i++) players.Add(await Guest.Enter(server, $"player {i}"));

        var times = MatchRules.Current.Times;
        // The steps follow the stages of a match in order, and the cards are bought between
        // Opening and FirstPrepare. All matches take each step together, which is what makes the
        // fights begin at once.
        await Advance(times.Entry);
        await Advance(times.Opening);
        foreach (var player in players) await player.BuyCards();
        await Advance(times.FirstPrepare);
        await Advance(times.Meet);
        server.Schedule.Speed = 1;
        var watch = Stopwatch.StartNew();
        var worstAnswer = TimeSpan.Zero;
        // Asks one player at a time in turn, so i = 100 comes back to player 0. The worst answer
        // is kept, not an average.
        for (var i = 0; watch.Elapsed < Watched; i++)
        {
            var answer = await players[i % players.Count].Ask();
            if (answer > worstAnswer) worstAnswer = answer;
        }

        Console.WriteLine($"{Tables} tables that fight at once: messages leave up to {server.Schedule.WorstDelay * 1000:F1} ms late " +
            $"(at most {MostMilliseconds}); a player waits up to {worstAnswer.TotalMilliseconds:F1} ms for an answer");

        server.Schedule.Speed = 0;
        // Half a Prepare per turn means that a stage of that length can't pass without a purchase.
        // Only the first guest buys here.
        while (!players[0].IsOver)
        {
            await players[0].BuyCards();
            await Advance(times.Prepare / 2);
        }

        // The counters run from the connection on, so they include the login and the answers to
        // Ask.
        Console.WriteLine($"a match to its end: {players[0].Bytes / 1024:N0} KB in {players[0].Messages:N0} messages for a player, in {players[0].Rounds} rounds");
        foreach (var player in players) player.Dispose();

        // All that was due has arrived when an answer has.
        async Task Advance(double seconds)
        {
            server.Do(() => server.Schedule.Advance(seconds));
            await players[0].Ask();
        }
    }

    /// <summary>A player who buys what he can, and whose client only listens.</summary>
    private sealed class Guest : IDisposable
    {
        private readonly IMqttClient _client = new MqttClientFactory().CreateMqttClient();
        /// <summary>
        /// Stands in until the first Ask replaces it, so the handler has something to complete at
        /// any time.
        /// </summary>
        private TaskCompletionSource _answered = new();
        private int _number;

        public long Bytes { get; private set; }
        public int Messages { get; private set; }
        public int Rounds { get; private set; }
        public bool IsOver { get; private set; }

        public static async Task<Guest> Enter(GameServer server, string name)
        {
            var guest = new Guest();
            // Attached before connecting, so no message goes uncounted. Bytes adds topic and
            // payload only, without the protocol's own header.
            guest._client.ApplicationMessageReceivedAsync += e =>
            {
                var message = e.ApplicationMessage;
                guest.Bytes += message.Topic.Length + message.Payload.Length;
                guest.Messages++;
                if (message.Topic.EndsWith(MessageType.SC_INIT_FIGHT_SCENE, StringComparison.Ordinal)) guest.Rounds++;
                guest.IsOver |= message.Topic.EndsWith(MessageType.SC_BATTLE_FINISH, StringComparison.Ordinal);
                // The slash keeps numbers apart: "/1" doesn't match a topic that ends in "/11".
                // TrySetResult tolerates a second message with the same number.
                if (message.Topic.EndsWith($"/{guest._number}", StringComparison.Ordinal)) guest._answered.TrySetResult();
                return Task.CompletedTask;
            };
            await guest._client.ConnectAsync(new MqttClientOptionsBuilder()
                .WithTcpServer("127.0.0.1", server.Port).WithProtocolVersion(MqttProtocolVersion.V310).Build());

            var login = new LoginRequest { Account = name, PassWord = "secret" }.ToByteArray();
            // Masks the array in place. Both logins below send this same array, so it must be
            // applied only once.
            BodyMask.Apply(login);
            // A new name has to come twice.
            await guest.Ask(MessageType.CS_USER_LOGIN, login);
            await guest.Ask(MessageType.CS_USER_LOGIN, login);
            // The account is looked up by name, so this has to follow the logins.
            server.Do(() => server.MatchMaking.Seat([server.Accounts.Find(name)!], table: 1));
            await guest.Ask(MessageType.CS_BATTLE_LOADING, new LoadingRequest { Progress = 100 }.ToByteArray());
            // Sent without a number at the end of the topic, so no answer is awaited.
            await guest._client.PublishAsync(new MqttApplicationMessage { Topic = MessageType.CS_BATTLE_READY, PayloadSegment = new byte[2] });
            return guest;
        }

        public async Task BuyCards()
        {
            for (var card = 0u; card < MatchRules.Current.Cards; card++)
                await Ask(MessageType.CS_BATTLE_STORE_BUY, new BattleStore_Buy_Req { NBuyIndex = card }.ToByteArray());
        }

        /// <summary>
        /// A small request that serves as a probe: its round trip is the player's waiting time, and
        /// its answer marks that earlier messages have come.
        /// </summary>
        public Task<TimeSpan> Ask() => Ask(MessageType.CS_USER_CHECK_TIME, [0, 0]);

        private async Task<TimeSpan> Ask(string route, byte[] body)
        {
            var watch = Stopwatch.StartNew();
            // The source and the number are set before publishing, because the answer may arrive
            // while PublishAsync is still running. A guest can have only one Ask open, as the next
            // one overwrites both. Continuations run asynchronously so that the caller's code
            // doesn't go on inside the receive handler.
            _answered = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            _number++;
            await _client.PublishAsync(new MqttApplicationMessage { Topic = $"{route}/{_number}", PayloadSegment = body });
            await _answered.Task;
            return watch.Elapsed;
        }

        public void Dispose() => _client.Dispose();
    }
}
