using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Orveline.Engine;

/// <summary>
/// A Lua 5.4 runtime whose scripts reach nothing of the machine but the classes shown to them
/// (see <see cref="ScriptVisibleAttribute"/>). Everything happens on the thread that created it.
/// </summary>
public sealed unsafe class LuaRuntime : IDisposable
{
    private readonly ScriptFiles _files;
    private readonly GCHandle _self;
    private readonly nint _main;
    private readonly List<ScriptMember> _members = [];
    private readonly Dictionary<string, Type> _named = [];
    private readonly Dictionary<string, LuaFunction> _bridge = [];
    private readonly Dictionary<nint, WeakReference<LuaFunction>> _functions = [];
    private readonly ConcurrentQueue<(int Reference, nint Address)> _dropped = new();
    private readonly int _errorHandler;
    private readonly LuaTable _globals;

    private nint _current;
    private int _depth;
    private bool _closing;
    private (string Text, Exception Error)? _cause;

    public LuaRuntime(ScriptFiles? files = null)
    {
        _files = files ?? new ScriptFiles();
        Objects = new LuaObjects(this);
        Classes = new LuaClasses(this);

        _main = _current = LuaNative.NewState();
        if (_main == 0)
            throw new OutOfMemoryException("no memory for a Lua runtime");

        _self = GCHandle.Alloc(this);
        // Lua keeps one pointer beside each coroutine for its host, and copies it to new ones.
        ((nint*)_main)[-1] = GCHandle.ToIntPtr(_self);
        LuaNative.OpenLibraries(_main);

        var stack = new LuaStack(this, _main);
        Objects.Open(stack);
        Watch = new LuaWatch(this, _main);
        LoadBridge(stack);
        Watch.Start();
        _bridge["explain"].Push(stack);
        _errorHandler = LuaNative.Ref(_main, LuaNative.Registry);

        LuaNative.RawGetIndex(_main, LuaNative.Registry, LuaNative.GlobalsIndex);
        _globals = KeepTable(stack, -1);
        stack.Pop();

        AddModule("cjson", ("encode", LuaJson.Encode), ("decode", LuaJson.Decode));
        Load(Resource("modules.lua"), "modules.lua").Call();
    }

    /// <summary>True after it has closed: functions and tables kept from it are then without effect.</summary>
    public bool IsClosed => _closing && _depth == 0;

    /// <summary>A call into Lua that takes longer ends with an error.</summary>
    public TimeSpan LongestCall { get => Watch.LongestCall; set => Watch.LongestCall = value; }

    internal LuaWatch Watch { get; }
    internal LuaObjects Objects { get; }
    internal LuaClasses Classes { get; }

    /// <summary>A global of the scripts; null when there is none.</summary>
    public object? this[string global]
    {
        get => _globals[global];
        set => _globals[global] = value;
    }

    /// <summary>Shows a class or enum to the scripts as a global of its own name.</summary>
    public void Bind(Type type)
    {
        using var call = new LuaCall(this);
        if (!call.IsOpen) return;

        if (_named.GetValueOrDefault(type.Name, type) != type)
            Log.Error($"two classes are called {type.Name}: scripts see only {type}, not {_named[type.Name]}");
        _named[type.Name] = type;
        Classes.PushGlobal(call.Stack, type);
        this[type.Name] = call.Stack.ReadObject(-1);
    }

    /// <summary>Shows every class of the assembly that is marked <see cref="ScriptVisibleAttribute"/>.</summary>
    /// <param name="withoutHeirsOf">They get no global, which takes time where they are many. Their objects work as all others.</param>
    public void Bind(Assembly assembly, Type? withoutHeirsOf = null)
    {
        foreach (var type in assembly.GetTypes())
            if (type.BaseType != withoutHeirsOf && ScriptClass.IsVisible(type))
                Bind(type);
    }

    /// <summary>
    /// Adds a module that scripts get with "require". Each function reads its arguments from the stack
    /// and leaves its one result on top.
    /// </summary>
    public void AddModule(string name, params ReadOnlySpan<(string Name, Action<LuaStack> Body)> functions)
    {
        using var call = new LuaCall(this);
        if (!call.IsOpen) return;

        call.Stack.PushTable(0, functions.Length);
        foreach (var function in functions)
        {
            PushMember(call.Stack, new ScriptMember($"{name}.{function.Name}", function.Body));
            call.Stack.SetField(-2, function.Name);
        }

        Bridge("module", name, call.Stack.ReadObject(-1));
    }

    /// <summary>
    /// Lets scripts require a C module that the system has for Lua 5.4 (Linux only); without it "require" fails as usual.
    /// It runs with all rights of the program, so name only modules that may.
    /// </summary>
    public void AddSystemModule(string name)
    {
        if (!OperatingSystem.IsLinux()) return;

        var library = new[] { $"runtimes/{RuntimeInformation.RuntimeIdentifier}/native/liblua54.so", "liblua54.so" }
            .Select(file => Path.Combine(AppContext.BaseDirectory, file)).FirstOrDefault(File.Exists);
        var module = new[] { "/usr/local/lib", "/usr/lib", "/usr/lib64", "/usr/lib/x86_64-linux-gnu", "/usr/lib/aarch64-linux-gnu" }
            .Select(folder => $"{folder}/lua/5.4/{name.Replace('.', '/')}.so").FirstOrDefault(File.Exists);
        if (library != null && module != null)
            Bridge("native", name, library, module);
    }

    /// <summary>Runs a script text and gives its results. Errors name it by <paramref name="name"/>.</summary>
    public object?[] Run(string text, string name) => Load(Encoding.UTF8.GetBytes(text), name).Call();

    /// <summary>Runs a script of the script files, named with its folder and ".lua".</summary>
    public object?[] RunFile(string name)
    {
        if (IsClosed) return [];
        var text = _files.Read(name) ?? throw new LuaException($"no script '{name}'");
        return Load(text, name).Call();
    }

    /// <summary>One full collection of Lua's garbage.</summary>
    public void CollectGarbage()
    {
        const int collect = 2;
        using var call = new LuaCall(this);
        if (!call.IsOpen) return;

        ReleaseDropped();
        LuaNative.CollectGarbage(call.Stack.State, collect);
    }

    /// <summary>
    /// Closes the runtime. When a script asks for it, that happens after the running Lua calls have returned:
    /// taking the memory from under them would end the process.
    /// </summary>
    public void Dispose()
    {
        if (_closing) return;
        _closing = true;
        if (_depth == 0)
            Close();
    }

    private void Close()
    {
        LuaNative.Close(_main);
        _self.Free();
    }

    // ---- Between C# and Lua ----

    internal bool Enter(out LuaStack stack)
    {
        stack = new LuaStack(this, _current);
        if (IsClosed) return false;
        _depth++;
        return true;
    }

    internal void Leave()
    {
        if (--_depth > 0) return;
        if (_closing)
            Close();
        else
            Watch.OnReturned();
    }

    internal void PushErrorHandler(LuaStack stack) =>
        LuaNative.RawGetIndex(stack.State, LuaNative.Registry, _errorHandler);

    internal LuaException TakeError(LuaStack stack)
    {
        const string marker = "\nstack traceback:";
        var text = stack.ReadText(-1) ?? "unknown error";
        var end = text.IndexOf(marker, StringComparison.Ordinal);
        var message = end < 0 ? text : text[..end];

        var cause = _cause is { } known && message.Contains(known.Text, StringComparison.Ordinal) ? known.Error : null;
        _cause = null;
        return new LuaException(message, end < 0 ? "" : text[(end + 1)..], cause);
    }

    /// <summary>Calls a function of the Lua half and gives its first result.</summary>
    internal object? Bridge(string function, params ReadOnlySpan<object?> arguments)
    {
        var results = _bridge[function].Call(arguments);
        return results.Length == 0 ? null : results[0];
    }

    /// <summary>Puts a function of the Lua half on the stack; then come its arguments, and <see cref="RunBridge"/>.</summary>
    internal void PushBridge(LuaStack stack, string function) => _bridge[function].Push(stack);

    internal void RunBridge(LuaStack stack, int arguments)
    {
        if (LuaNative.PCall(stack.State, arguments, 1, 0, 0, 0) != 0)
            throw TakeError(stack);
    }

    internal void PushMember(LuaStack stack, ScriptMember member)
    {
        LuaNative.PushInteger(stack.State, _members.Count);
        LuaNative.PushClosure(stack.State, &CallMember, 1);
        _members.Add(member);
    }

    internal static void PushCollector(LuaStack stack) => LuaNative.PushClosure(stack.State, &CollectHandle, 0);

    // ---- References ----

    internal LuaTable KeepTable(LuaStack stack, int index) => new(this, Keep(stack, index));

    internal LuaFunction KeepFunction(LuaStack stack, int index)
    {
        // While a LuaFunction lives it keeps the Lua function, so the address means that one.
        var address = LuaNative.ToPointer(stack.State, index);
        if (_functions.TryGetValue(address, out var known) && known.TryGetTarget(out var function))
            return function;

        function = new LuaFunction(this, Keep(stack, index), address);
        _functions[address] = new WeakReference<LuaFunction>(function);
        return function;
    }

    /// <summary>Called by the garbage collector's thread, so the reference only waits for its release here.</summary>
    internal void Drop(int reference, nint address) => _dropped.Enqueue((reference, address));

    private int Keep(LuaStack stack, int index)
    {
        if (!_dropped.IsEmpty) ReleaseDropped();
        stack.PushCopy(index);
        return LuaNative.Ref(stack.State, LuaNative.Registry);
    }

    /// <summary>Gives back to Lua what C# doesn't hold any more.</summary>
    internal void ReleaseDropped()
    {
        while (!IsClosed && _dropped.TryDequeue(out var dropped))
        {
            LuaNative.Unref(_main, LuaNative.Registry, dropped.Reference);
            if (_functions.TryGetValue(dropped.Address, out var known) && !known.TryGetTarget(out _))
                _functions.Remove(dropped.Address);
        }
    }

    // ---- Called by Lua ----

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int CallMember(nint state)
    {
        var runtime = Of(state);
        var caller = runtime._current;
        var member = runtime._members[(int)LuaNative.ToInteger(state, LuaNative.Upvalue(1), null)];
        var stack = new LuaStack(runtime, state);
        runtime._current = state;
        try
        {
            member.Run(stack);
            return 1;
        }
        catch (Exception error)
        {
            // No exception may leave for Lua's C code: the Lua half raises it from these two results.
            stack.Count = 0;
            stack.PushNil();
            stack.PushText(runtime.Explain(member, error));
            return 2;
        }
        finally
        {
            runtime._current = caller;
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int CollectHandle(nint state)
    {
        Of(state).Objects.Release(state);
        return 0;
    }

    internal static LuaRuntime Of(nint state) => Unsafe.As<LuaRuntime>(GCHandle.FromIntPtr(((nint*)state)[-1]).Target!);

    private string Explain(ScriptMember member, Exception error)
    {
        var text = error switch
        {
            LuaArgumentException argument => member.Describe(argument),
            LuaException => error.Message,
            _ => $"{member.Name}: {error.GetType().Name}: {error.Message}",
        };
        _cause = (text, error);
        return text;
    }

    // ---- Setting up ----

    private LuaFunction Load(ReadOnlySpan<byte> text, string name)
    {
        using var call = new LuaCall(this);
        if (!call.IsOpen)
            throw new ObjectDisposedException(nameof(LuaRuntime));
        PushChunk(call.Stack, text, name);
        return KeepFunction(call.Stack, -1);
    }

    /// <summary>Puts the text on the stack as a function. Only text: precompiled code can break out.</summary>
    private static void PushChunk(LuaStack stack, ReadOnlySpan<byte> text, string name)
    {
        var byteOrderMark = Encoding.UTF8.Preamble;
        if (text.StartsWith(byteOrderMark))
            text = text[byteOrderMark.Length..];

        fixed (byte* start = text)
        {
            if (LuaNative.LoadBuffer(stack.State, start, text.Length, "@" + name, "t") != 0)
                throw new LuaException(stack.ReadText(-1)!);
        }
    }

    private void LoadBridge(LuaStack stack)
    {
        PushChunk(stack, Resource("bridge.lua"), "bridge.lua");

        stack.PushTable();
        PushMember(stack, new ScriptMember("print", Print));
        stack.SetField(-2, "print");
        PushMember(stack, new ScriptMember("require", FindScript));
        stack.SetField(-2, "find");
        if (LuaNative.PCall(_main, 1, 1, 0, 0, 0) != 0)
            throw new LuaException(stack.ReadText(-1)!);

        foreach (var (name, function) in stack.Read<LuaTable>(-1))
            _bridge[(string)name] = (LuaFunction)function!;
        stack.Count = 0;
    }

    private static byte[] Resource(string name) => new BuiltInScripts(typeof(LuaRuntime).Assembly).Read(name)!;

    private static void Print(LuaStack stack)
    {
        Log.Info(stack.Read<string>(1));
        stack.PushNil();
    }

    /// <summary>What "require" asks: the loaded script, or a text that tells where it was looked for.</summary>
    private void FindScript(LuaStack stack)
    {
        var name = stack.Read<string>(1).Replace('.', '/') + ".lua";
        if (_files.Read(name) is { } text)
            PushChunk(stack, text, name);
        else
            stack.PushText($"no script '{name}'");
    }
}
