using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>
/// The C# objects that scripts hold. A script has only a handle with a slot number, so it can neither forge
/// nor break one. An object keeps its handle while the script holds it; then the slot is given back.
/// </summary>
internal sealed unsafe class LuaObjects(LuaRuntime runtime)
{
    private readonly List<object?> _slots = [null];
    private readonly Stack<int> _free = new();
    private readonly Dictionary<object, int> _slotOf = new(ReferenceEqualityComparer.Instance);

    // Tells our handles from those of native modules and of other runtimes.
    private readonly long _mark = Random.Shared.NextInt64();
    private int _handles;

    /// <summary>Creates the table slot → handle, which doesn't keep handles alive.</summary>
    public void Open(LuaStack stack)
    {
        stack.PushTable();
        stack.PushTable();
        stack.PushText("v");
        stack.SetField(-2, "__mode");
        LuaNative.SetMetatable(stack.State, -2);
        _handles = LuaNative.Ref(stack.State, LuaNative.Registry);
    }

    public void Push(LuaStack stack, object value)
    {
        if (_slotOf.TryGetValue(value, out var slot))
        {
            LuaNative.RawGetIndex(stack.State, LuaNative.Registry, _handles);
            var kind = LuaNative.RawGetIndex(stack.State, -1, slot);
            LuaNative.Rotate(stack.State, -2, 1);
            stack.Pop();
            if (kind == LuaKind.Object) return;

            // Lua has let go of the old handle but not collected it yet.
            stack.Pop();
        }

        slot = PushHandle(stack, value);
        _slotOf[value] = slot;
        LuaNative.RawGetIndex(stack.State, LuaNative.Registry, _handles);
        stack.PushCopy(-2);
        stack.SetItem(-2, slot);
        stack.Pop();
    }

    /// <summary>A value type has no identity: each push makes a new handle around its box.</summary>
    public void PushValue(LuaStack stack, object box) => PushHandle(stack, box);

    /// <summary>The object behind a handle; null when the value is none of ours.</summary>
    public object? Find(LuaStack stack, int index)
    {
        var handle = HandleAt(stack.State, index);
        return handle == null ? null : _slots[handle->Slot];
    }

    /// <summary>Lua has collected a handle.</summary>
    public void Release(nint state)
    {
        var handle = HandleAt(state, 1);
        if (handle == null || handle->Slot == 0) return;

        var slot = handle->Slot;
        var value = _slots[slot]!;
        // A script's own finalizer may still reach the dead handle: it leads nowhere now.
        handle->Slot = 0;
        _slots[slot] = null;
        _free.Push(slot);
        if (_slotOf.TryGetValue(value, out var current) && current == slot)
            _slotOf.Remove(value);
    }

    private int PushHandle(LuaStack stack, object value)
    {
        // First, as it may run Lua code: nothing is half done then.
        var metatable = runtime.Classes.MetatableOf(stack, value.GetType());

        if (!_free.TryPop(out var slot))
        {
            slot = _slots.Count;
            _slots.Add(null);
        }

        _slots[slot] = value;
        var handle = (Handle*)LuaNative.NewUserData(stack.State, sizeof(Handle), 0);
        handle->Mark = _mark;
        handle->Slot = slot;
        LuaNative.RawGetIndex(stack.State, LuaNative.Registry, metatable);
        LuaNative.SetMetatable(stack.State, -2);
        return slot;
    }

    private Handle* HandleAt(nint state, int index)
    {
        if (LuaNative.Type(state, index) != LuaKind.Object || LuaNative.RawLength(state, index) != (ulong)sizeof(Handle))
            return null;
        var handle = (Handle*)LuaNative.ToUserData(state, index);
        return handle->Mark == _mark ? handle : null;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Handle
    {
        public long Mark;
        public int Slot;
    }
}
