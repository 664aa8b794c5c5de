namespace Orveline.Engine;

/// <summary>
/// One step from C# into Lua: remembers how high the stack was and puts it back, whatever happens.
/// While one is open the runtime can't close under it.
/// </summary>
internal readonly ref struct LuaCall
{
    private readonly LuaRuntime _runtime;
    private readonly int _height;

    /// <summary>False once the runtime has closed: then nothing may be pushed.</summary>
    public readonly bool IsOpen;
    public readonly LuaStack Stack;

    public LuaCall(LuaRuntime runtime)
    {
        _runtime = runtime;
        IsOpen = runtime.Enter(out Stack);
        if (IsOpen)
            _height = Stack.Count;
    }

    /// <summary>Opens a call of a function: push its arguments, then <see cref="Run"/>.</summary>
    public LuaCall(LuaFunction function) : this(function.Runtime)
    {
        if (!IsOpen) return;
        _runtime.PushErrorHandler(Stack);
        function.Push(Stack);
    }

    /// <summary>Runs the function with everything pushed since. Its results lie from <see cref="FirstResult"/> on.</summary>
    public void Run(int results = LuaNative.MultipleResults)
    {
        var handler = _height + 1;
        var arguments = Stack.Count - handler - 1;
        if (LuaNative.PCall(Stack.State, arguments, results, handler, 0, 0) != 0)
            throw _runtime.TakeError(Stack);
    }

    public int FirstResult => _height + 2;

    public void Dispose()
    {
        if (!IsOpen) return;
        Stack.Count = _height;
        _runtime.Leave();
    }
}
