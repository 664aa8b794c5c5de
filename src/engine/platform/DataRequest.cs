using System.Text;

namespace Orveline.Engine;

/// <summary>Bytes on their way, from a file or from the network. A routine can wait for them.</summary>
public abstract class DataRequest : Operation
{
    /// <summary>What arrived; empty after an error.</summary>
    public byte[] Bytes { get; protected set; } = [];

    public string Text => Encoding.UTF8.GetString(Bytes.AsSpan(Bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? 3 : 0));

    /// <summary>What went wrong, with the address; null when all is well.</summary>
    public string? Error { get; protected set; }

    /// <summary>Fetches on a worker thread; the request is done in a later frame.</summary>
    protected void Start(string address, Action fetch) => Background.Run(fetch, failure =>
    {
        if (failure != null) Error = $"{address}: {failure.GetBaseException().Message}";
        Complete();
    });
}
