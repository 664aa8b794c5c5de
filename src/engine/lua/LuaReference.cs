namespace Orveline.Engine;

/// <summary>
/// Keeps a Lua value for the C# side. It lets go by itself when nobody holds it any more;
/// after its runtime has closed it is harmless.
/// </summary>
public abstract class LuaReference
{
    internal readonly LuaRuntime Runtime;
    private readonly int _reference;

    private readonly nint _address;

    private protected LuaReference(LuaRuntime runtime, int reference, nint address = 0)
    {
        Runtime = runtime;
        _reference = reference;
        _address = address;
    }

    ~LuaReference() => Runtime.Drop(_reference, _address);

    internal void Push(LuaStack stack)
    {
        if (stack.Runtime != Runtime)
            stack.PushNil(); // Of a runtime that was closed at a restart.
        else
            LuaNative.RawGetIndex(stack.State, LuaNative.Registry, _reference);
    }
}
