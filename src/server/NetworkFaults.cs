namespace Orveline.Server;

/// <summary>What may happen to a message on its way.</summary>
public enum Fault
{
    Lost,
    Doubled,

    /// <summary>Comes behind the next message to the same client.</summary>
    Overtaken,

    /// <summary>Comes when the test says so: <see cref="NetworkFaults.LetLateOnesGo"/>.</summary>
    Late,

    /// <summary>Comes with half of its body.</summary>
    Broken,
}

/// <summary>
/// A bad network, on purpose: tests say what happens to which messages of the server. Connections are
/// dropped with <see cref="Client.Drop"/>, and a server that is down is one that was disposed of.
/// </summary>
public sealed class NetworkFaults
{
    private readonly Lock _lock = new();
    private readonly List<(string Route, Fault Fault)> _plans = [];
    private readonly List<(Client Client, string Topic, byte[] Body)> _overtaken = [];
    private readonly List<(Client Client, string Topic, byte[] Body)> _late = [];

    /// <summary>The next messages on this route, numbered or not, meet these faults: one each, in this order.</summary>
    public void Plan(string route, params ReadOnlySpan<Fault> faults)
    {
        lock (_lock)
        {
            foreach (var fault in faults) _plans.Add((route, fault));
        }
    }

    public void LetLateOnesGo()
    {
        lock (_lock)
        {
            foreach (var (client, topic, body) in _late) client.Deliver(topic, body);
            _late.Clear();
        }
    }

    /// <summary>What really goes out in place of this message.</summary>
    internal List<(string Topic, byte[] Body)> Apply(Client client, string topic, byte[] body)
    {
        lock (_lock)
        {
            var plan = _plans.FindIndex(plan => topic.Contains(plan.Route));
            Fault? fault = plan < 0 ? null : _plans[plan].Fault;
            if (plan >= 0) _plans.RemoveAt(plan);

            List<(string, byte[])> arriving = [];
            switch (fault)
            {
                case Fault.Lost:
                    break;
                case Fault.Overtaken:
                    _overtaken.Add((client, topic, body));
                    return arriving;
                case Fault.Late:
                    _late.Add((client, topic, body));
                    return arriving;
                case Fault.Broken:
                    arriving.Add((topic, body[..(body.Length / 2)]));
                    break;
                case Fault.Doubled:
                    arriving.AddRange([(topic, body), (topic, body)]);
                    break;
                default:
                    arriving.Add((topic, body));
                    break;
            }

            arriving.AddRange(_overtaken.Where(message => message.Client == client).Select(message => (message.Topic, message.Body)));
            _overtaken.RemoveAll(message => message.Client == client);
            return arriving;
        }
    }
}
