using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>
/// Ends a call into Lua that takes too long, so that no script freezes the window. Lua looks in here from time
/// to time, in all coroutines: they take over the hook of whoever creates them.
/// </summary>
internal sealed unsafe class LuaWatch(LuaRuntime runtime, nint main)
{
    private const int InstructionsBetweenLooks = 1_000_000;

    private bool _hasLooked;
    private long _firstLook;
    private bool _isStopping;

    public TimeSpan LongestCall { get; set; } = TimeSpan.FromSeconds(10);

    public void Start() => LuaNative.SetHook(main, &Look, LuaNative.CountMask, InstructionsBetweenLooks);

    /// <summary>The outermost call has returned: the next one has all its time.</summary>
    public void OnReturned()
    {
        _hasLooked = false;
        if (!_isStopping) return;

        _isStopping = false;
        Start();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Look(nint state, nint activity) => LuaRuntime.Of(state).Watch.Look(state);

    private void Look(nint state)
    {
        if (!_hasLooked)
            (_hasLooked, _firstLook) = (true, Stopwatch.GetTimestamp());
        if (Stopwatch.GetElapsedTime(_firstLook) < LongestCall) return;

        // An error raised here would jump over this C# code, so the Lua half raises it right after.
        _isStopping = true;
        var stack = new LuaStack(runtime, state);
        runtime.PushBridge(stack, "stop");
        if (LuaNative.PCall(state, 0, 0, 0, 0, 0) != 0)
            stack.Pop();
    }
}
