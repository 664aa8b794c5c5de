namespace Orveline.Engine;

/// <summary>
/// Calls methods of the app around the game by name. On a desktop there is no such app: a call is logged
/// and answers nothing. Tests put their own bridge in its place to see what was called.
/// </summary>
public class NativeBridge
{
    /// <summary>The method's answer, or null when there is none.</summary>
    public virtual object? Call(string method, params object[] arguments)
    {
        Log.Warning($"{method}({string.Join(", ", arguments)}): not available on this platform");
        return null;
    }
}
