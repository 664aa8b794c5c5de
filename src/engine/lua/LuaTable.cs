using System.Collections;

namespace Orveline.Engine;

/// <summary>A script's table, kept by reference. Walking it gives its pairs in the table's own order.</summary>
public sealed class LuaTable : LuaReference, IEnumerable<KeyValuePair<object, object?>>
{
    internal LuaTable(LuaRuntime runtime, int reference) : base(runtime, reference)
    {
    }

    /// <summary>The value under the key, or null. A metatable's "__index" and "__newindex" are respected.</summary>
    public object? this[object key]
    {
        get
        {
            using var call = new LuaCall(Runtime);
            if (!call.IsOpen) return null;

            var stack = call.Stack;
            Push(stack);
            stack.PushObject(key);
            if (LuaNative.RawGet(stack.State, -2) == LuaKind.Nil && LuaNative.GetMetatable(stack.State, -2) != 0)
                return Runtime.Bridge("get", this, key);
            return stack.ReadObject(-1);
        }
        set
        {
            using var call = new LuaCall(Runtime);
            if (call.IsOpen)
                Runtime.Bridge("set", this, key, value);
        }
    }

    /// <summary>How many items the table's sequence part has.</summary>
    public int Length
    {
        get
        {
            using var call = new LuaCall(Runtime);
            if (!call.IsOpen) return 0;

            Push(call.Stack);
            return call.Stack.Length(-1);
        }
    }

    /// <summary>The sequence part: the values at 1, 2, 3 and so on.</summary>
    public object?[] Items()
    {
        using var call = new LuaCall(Runtime);
        if (!call.IsOpen) return [];

        var stack = call.Stack;
        Push(stack);
        var items = new object?[stack.Length(-1)];
        for (var i = 0; i < items.Length; i++)
        {
            stack.GetItem(-1, i + 1);
            items[i] = stack.ReadObject(-1);
            stack.Pop();
        }

        return items;
    }

    /// <summary>All pairs as they are now: the loop over them may change the table.</summary>
    public IEnumerator<KeyValuePair<object, object?>> GetEnumerator() => Pairs().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private List<KeyValuePair<object, object?>> Pairs()
    {
        using var call = new LuaCall(Runtime);
        if (!call.IsOpen) return [];

        var stack = call.Stack;
        var pairs = new List<KeyValuePair<object, object?>>();
        Push(stack);
        stack.PushNil();
        while (stack.Next(-2))
        {
            pairs.Add(new(stack.ReadObject(-2)!, stack.ReadObject(-1)));
            stack.Pop();
        }

        return pairs;
    }
}
