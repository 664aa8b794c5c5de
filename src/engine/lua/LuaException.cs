namespace Orveline.Engine;

/// <summary>
/// A script failed. The message names file and line; <see cref="ScriptStack"/> tells who called whom, and the
/// inner exception is the C# one that the script ran into, if any.
/// </summary>
public sealed class LuaException(string message, string scriptStack = "", Exception? cause = null)
    : Exception(message, cause)
{
    public string ScriptStack { get; } = scriptStack;

    /// <summary>Itself: what mends it is the script's line, which the cause doesn't know.</summary>
    public override Exception GetBaseException() => this;

    public override string ToString() =>
        ScriptStack.Length == 0 ? base.ToString() : $"{base.ToString()}{Environment.NewLine}{ScriptStack}";
}

/// <summary>A value that a script handed over doesn't fit where it was put.</summary>
internal sealed class LuaArgumentException(int index, string problem) : Exception(problem)
{
    /// <summary>Position on the Lua stack, or 0 when the fault isn't in one argument.</summary>
    public int Index { get; } = index;
}
