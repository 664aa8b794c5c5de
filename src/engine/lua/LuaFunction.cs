using System.Reflection;

namespace Orveline.Engine;

/// <summary>
/// A script's function, kept by reference. The same Lua function is the same object here,
/// and gives equal delegates, so a listener can be found again.
/// </summary>
public sealed class LuaFunction : LuaReference
{
    private static readonly MethodInfo[] Adapters = typeof(LuaFunction)
        .GetMethods(BindingFlags.Instance | BindingFlags.NonPublic)
        .Where(method => method.Name is nameof(React) or nameof(Answer))
        .ToArray();

    internal LuaFunction(LuaRuntime runtime, int reference, nint address) : base(runtime, reference, address)
    {
    }

    /// <summary>
    /// Calls it and gives every result in order; none after the runtime has closed.
    /// A script error comes as a <see cref="LuaException"/>.
    /// </summary>
    public object?[] Call(params ReadOnlySpan<object?> arguments)
    {
        using var call = new LuaCall(this);
        if (!call.IsOpen) return [];

        var stack = call.Stack;
        if (arguments.Length > 8) stack.Reserve(arguments.Length + 8);
        foreach (var argument in arguments)
            stack.PushObject(argument);
        call.Run();

        var count = stack.Count - call.FirstResult + 1;
        if (count == 0) return [];

        var results = new object?[count];
        for (var i = 0; i < count; i++)
            results[i] = stack.ReadObject(call.FirstResult + i);
        return results;
    }

    /// <summary>
    /// The function as a callback. An error in it goes to the log, and the caller goes on with a default result.
    /// </summary>
    public TDelegate ToDelegate<TDelegate>() where TDelegate : Delegate => (TDelegate)ToDelegate(typeof(TDelegate));

    internal Delegate ToDelegate(Type type)
    {
        var signature = type.GetMethod("Invoke")!;
        var types = signature.GetParameters().Select(parameter => parameter.ParameterType).ToList();
        var answers = signature.ReturnType != typeof(void);
        if (answers)
            types.Add(signature.ReturnType);

        var adapter = Adapters.FirstOrDefault(method =>
            method.Name == (answers ? nameof(Answer) : nameof(React)) && method.GetGenericArguments().Length == types.Count);
        if (adapter is null || types.Any(parameter => parameter.IsByRef))
            throw new NotSupportedException($"a Lua function can't become a {type.Name}");

        // The delegate's target is this object: that makes two of them equal, and leads back to the Lua function.
        return (types.Count == 0 ? adapter : adapter.MakeGenericMethod([.. types])).CreateDelegate(type, this);
    }

    // What delegates run: one adapter for each number of parameters, without and with a result.

    private void React() => Respond<int, Nothing>(0, static (_, _) => { });

    private void React<T>(T a) => Respond<T, Nothing>(a, static (stack, a) => stack.Push(a));

    private void React<T1, T2>(T1 a, T2 b) => Respond<(T1, T2), Nothing>((a, b), Push);

    private void React<T1, T2, T3>(T1 a, T2 b, T3 c) => Respond<(T1, T2, T3), Nothing>((a, b, c), Push);

    private void React<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d) =>
        Respond<(T1, T2, T3, T4), Nothing>((a, b, c, d), Push);

    private TResult Answer<TResult>() => Respond<int, TResult>(0, static (_, _) => { });

    private TResult Answer<T, TResult>(T a) => Respond<T, TResult>(a, static (stack, a) => stack.Push(a));

    private TResult Answer<T1, T2, TResult>(T1 a, T2 b) => Respond<(T1, T2), TResult>((a, b), Push);

    private TResult Answer<T1, T2, T3, TResult>(T1 a, T2 b, T3 c) =>
        Respond<(T1, T2, T3), TResult>((a, b, c), Push);

    private TResult Respond<TArguments, TResult>(TArguments arguments, Action<LuaStack, TArguments> push)
    {
        using var call = new LuaCall(this);
        if (!call.IsOpen) return default!;

        try
        {
            push(call.Stack, arguments);
            if (typeof(TResult) == typeof(Nothing))
            {
                call.Run(results: 0);
                return default!;
            }

            call.Run(results: 1);
            return call.Stack.Read<TResult>(call.FirstResult);
        }
        catch (Exception error) when (error is LuaException or LuaArgumentException)
        {
            Log.Exception(error, "Lua callback");
            return default!;
        }
    }

    private static void Push<T1, T2>(LuaStack stack, (T1, T2) values)
    {
        stack.Push(values.Item1);
        stack.Push(values.Item2);
    }

    private static void Push<T1, T2, T3>(LuaStack stack, (T1, T2, T3) values)
    {
        Push(stack, (values.Item1, values.Item2));
        stack.Push(values.Item3);
    }

    private static void Push<T1, T2, T3, T4>(LuaStack stack, (T1, T2, T3, T4) values)
    {
        Push(stack, (values.Item1, values.Item2, values.Item3));
        stack.Push(values.Item4);
    }

    private readonly struct Nothing;
}
