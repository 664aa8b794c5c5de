namespace Orveline.Engine;

/// <summary>
/// Something of C# that scripts can call: reads its arguments from the stack and leaves one result on top.
/// Its code is made at the first call and shared by all runtimes.
/// </summary>
internal sealed class ScriptMember
{
    private readonly Func<Action<LuaStack>>? _make;
    private readonly int _firstArgument;
    private Action<LuaStack>? _body;

    public ScriptMember(string name, Action<LuaStack> body)
    {
        Name = name;
        _body = body;
        _firstArgument = 1;
    }

    public ScriptMember(string name, bool hasObject, Func<Action<LuaStack>> make)
    {
        Name = name;
        _make = make;
        _firstArgument = hasObject ? 2 : 1;
    }

    public string Name { get; }

    public void Run(LuaStack stack) => (_body ??= _make!())(stack);

    public string Describe(LuaArgumentException error)
    {
        if (error.Index == 0)
            return $"invalid arguments to method: {Name}";
        return error.Index < _firstArgument
            ? $"{Name}: {error.Message} (methods are called with ':')"
            : $"bad argument #{error.Index - _firstArgument + 1} to '{Name}' ({error.Message})";
    }
}
