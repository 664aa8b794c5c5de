namespace Orveline.Engine;

/// <summary>
/// A piece of the graphics card's memory. It is given back on demand, or by itself when its owner is no
/// longer used by anyone.
/// </summary>
internal sealed class CardMemory(Action free)
{
    private readonly int _session = GraphicsSession.Number;
    private bool _isFreed;

    ~CardMemory() => MainThread.Post(Free);

    /// <summary>Whether it is still there: it dies with its window.</summary>
    internal bool IsAlive => !_isFreed && _session == GraphicsSession.Number;

    /// <summary>On the main thread.</summary>
    internal void Free()
    {
        GC.SuppressFinalize(this);
        if (IsAlive && GraphicsSession.IsRunning) free();
        _isFreed = true;
    }
}
