namespace Orveline.Engine;

/// <summary>
/// A piece of the graphics card's memory. It is given back on demand, or by itself when its owner is no
/// longer used by anyone.
/// </summary>
internal sealed class CardMemory(Action free)
{
    private readonly int _session = Window.Session;
    private bool _isFreed;

    ~CardMemory() => MainThread.Post(Free);

    /// <summary>Whether it is still there: it dies with its window.</summary>
    internal bool IsAlive => !_isFreed && _session == Window.Session;

    /// <summary>On the main thread.</summary>
    internal void Free()
    {
        GC.SuppressFinalize(this);
        if (IsAlive && Window.IsOpen) free();
        _isFreed = true;
    }
}
