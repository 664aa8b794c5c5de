/*
 * Binds C# to the C functions of Lua 5.4. Apart from NewState, they take the state's pointer first
 * and work on that state's stack: positive positions count from the bottom, negative ones from the
 * top, and Registry and Upvalue give special positions outside it. Arguments are pushed before a
 * call and results are read from the stack after it, so callers must keep count of what each
 * function pushes and pops. LuaKind carries Lua's own type numbers, so Type, RawGet and
 * RawGetIndex return it without a conversion.
 */
using System.Runtime.InteropServices;

namespace Orveline.Engine;

/// <summary>
/// The Lua library's own functions, as far as the runtime uses them.
/// Called directly, because the managed wrapper around them costs more than a whole call from a script.
/// <para>
/// A Lua error is a long jump, which must never cross a C# frame. So only functions that can't raise an error
/// are listed here (raw table access, no metamethods), and scripts run under <see cref="PCall"/>.
/// Those that neither allocate nor call back skip the switch of the thread's GC mode.
/// </para>
/// </summary>
internal static unsafe partial class LuaNative
{
    private const string Library = "lua54";

    /// <summary>
    /// Must equal the library's LUA_REGISTRYINDEX, which is -1000000 - 1000 with Lua's default
    /// stack limit; a library built with another limit would need another number.
    /// </summary>
    public const int Registry = -1001000;
    /// <summary>
    /// PCall then keeps all results, and the caller finds their number from the stack's height.
    /// </summary>
    public const int MultipleResults = -1;
    /// <summary>
    /// A key inside the registry table, not a stack position.
    /// </summary>
    public const int GlobalsIndex = 2;
    /// <summary>
    /// Has the hook called after every so many instructions, the count given to SetHook.
    /// </summary>
    public const int CountMask = 1 << 3;

    /// <summary>
    /// Upvalues are numbered from 1 and lie just below the registry: Upvalue(1) is -1001001.
    /// </summary>
    public static int Upvalue(int number) => Registry - number;

    /// <summary>
    /// Gives zero when there is no memory for a state.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "luaL_newstate")]
    public static partial nint NewState();

    /// <summary>
    /// Runs the finalizers of what is still alive, so C# functions used as finalizers must still
    /// work at this point.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_close")]
    public static partial void Close(nint state);

    [LibraryImport(Library, EntryPoint = "luaL_openlibs")]
    public static partial void OpenLibraries(nint state);

    /// <summary>
    /// Only compiles: it pushes the chunk as a function and returns 0, or pushes an error message
    /// and returns another number.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "luaL_loadbufferx", StringMarshalling = StringMarshalling.Utf8)]
    public static partial int LoadBuffer(nint state, byte* text, nint length, string chunkName, string mode);

    /// <summary>
    /// Pops the function and its arguments, then pushes the results, or a single error value when
    /// the return isn't 0. A message handler of 0 means none.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_pcallk")]
    public static partial int PCall(nint state, int arguments, int results, int messageHandler, nint context, nint continuation);

    [LibraryImport(Library, EntryPoint = "lua_sethook")]
    public static partial void SetHook(nint state, delegate* unmanaged[Cdecl]<nint, nint, void> hook, int mask, int count);

    /// <summary>
    /// The C function takes variable arguments; this form suits only operations that need no more
    /// than their number.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_gc")]
    public static partial int CollectGarbage(nint state, int what);

    /// <summary>
    /// Pops the top value and stores it in the table under a free integer key, which it returns.
    /// The value lives until Unref frees that key for reuse.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "luaL_ref")]
    public static partial int Ref(nint state, int table);

    [LibraryImport(Library, EntryPoint = "luaL_unref")]
    public static partial void Unref(nint state, int table, int reference);

    /// <summary>
    /// Pushing doesn't check for room itself. Gives 0 when the stack can't grow.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_checkstack")]
    public static partial int CheckStack(nint state, int extra);

    [LibraryImport(Library, EntryPoint = "lua_createtable")]
    public static partial void CreateTable(nint state, int arrayItems, int otherItems);

    /// <summary>
    /// Pushes the block and returns its address. The memory isn't cleared, so LuaObjects fills in
    /// mark and slot at once.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_newuserdatauv")]
    public static partial nint NewUserData(nint state, nint size, int userValues);

    /// <summary>
    /// Pops that many values from the stack and ties them to the function.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_pushcclosure")]
    public static partial void PushClosure(nint state, delegate* unmanaged[Cdecl]<nint, int> function, int upvalues);

    /// <summary>
    /// Lua copies the bytes, so the pointer need only hold during the call.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_pushlstring")]
    public static partial nint PushString(nint state, byte* text, nint length);

    [LibraryImport(Library, EntryPoint = "lua_rawset")]
    public static partial void RawSet(nint state, int table);

    [LibraryImport(Library, EntryPoint = "lua_rawseti")]
    public static partial void RawSetIndex(nint state, int table, long index);

    /// <summary>
    /// Pops a key and pushes the next key and its value; at the end it pushes nothing and returns
    /// 0. No new key may be added to the table during a walk.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_next")]
    public static partial int Next(nint state, int table);

    /// <summary>
    /// Pops the metatable from the top, and the index is resolved before that pop.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_setmetatable")]
    public static partial int SetMetatable(nint state, int index);

    /// <summary>
    /// Turns a number into text in its stack slot. The pointer holds only while Lua keeps the
    /// string; other kinds give null.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_tolstring")]
    public static partial byte* ToString(nint state, int index, nint* length);

    [LibraryImport(Library, EntryPoint = "lua_gettop"), SuppressGCTransition]
    public static partial int GetTop(nint state);

    [LibraryImport(Library, EntryPoint = "lua_settop"), SuppressGCTransition]
    public static partial void SetTop(nint state, int top);

    /// <summary>
    /// With index -2 and count 1 the top two values change places, which lets LuaObjects pop the
    /// table from under a handle.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_rotate"), SuppressGCTransition]
    public static partial void Rotate(nint state, int index, int count);

    [LibraryImport(Library, EntryPoint = "lua_pushvalue"), SuppressGCTransition]
    public static partial void PushValue(nint state, int index);

    [LibraryImport(Library, EntryPoint = "lua_pushnil"), SuppressGCTransition]
    public static partial void PushNil(nint state);

    [LibraryImport(Library, EntryPoint = "lua_pushboolean"), SuppressGCTransition]
    public static partial void PushBoolean(nint state, int value);

    [LibraryImport(Library, EntryPoint = "lua_pushinteger"), SuppressGCTransition]
    public static partial void PushInteger(nint state, long value);

    [LibraryImport(Library, EntryPoint = "lua_pushnumber"), SuppressGCTransition]
    public static partial void PushNumber(nint state, double value);

    [LibraryImport(Library, EntryPoint = "lua_pushlightuserdata"), SuppressGCTransition]
    public static partial void PushLightUserData(nint state, nint value);

    [LibraryImport(Library, EntryPoint = "lua_type"), SuppressGCTransition]
    public static partial LuaKind Type(nint state, int index);

    [LibraryImport(Library, EntryPoint = "lua_isinteger"), SuppressGCTransition]
    public static partial int IsInteger(nint state, int index);

    /// <summary>
    /// Only nil and false give 0; the number 0 and empty text count as true.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_toboolean"), SuppressGCTransition]
    public static partial int ToBoolean(nint state, int index);

    /// <summary>
    /// A result of 0 is ambiguous, so isNumber tells whether the value could be converted. Text
    /// such as "10" converts too.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_tointegerx"), SuppressGCTransition]
    public static partial long ToInteger(nint state, int index, int* isNumber);

    [LibraryImport(Library, EntryPoint = "lua_tonumberx"), SuppressGCTransition]
    public static partial double ToNumber(nint state, int index, int* isNumber);

    [LibraryImport(Library, EntryPoint = "lua_touserdata"), SuppressGCTransition]
    public static partial nint ToUserData(nint state, int index);

    [LibraryImport(Library, EntryPoint = "lua_topointer"), SuppressGCTransition]
    public static partial nint ToPointer(nint state, int index);

    /// <summary>
    /// Bytes for a string, block size for userdata, which LuaObjects compares with its handle's
    /// size before reading one.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_rawlen"), SuppressGCTransition]
    public static partial ulong RawLength(nint state, int index);

    [LibraryImport(Library, EntryPoint = "lua_rawget"), SuppressGCTransition]
    public static partial LuaKind RawGet(nint state, int table);

    [LibraryImport(Library, EntryPoint = "lua_rawgeti"), SuppressGCTransition]
    public static partial LuaKind RawGetIndex(nint state, int table, long index);

    /// <summary>
    /// Pushes nothing when it returns 0, so pop only after another result.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "lua_getmetatable"), SuppressGCTransition]
    public static partial int GetMetatable(nint state, int index);
}

/// <summary>The kinds of Lua values, numbered as the Lua library does.</summary>
public enum LuaKind
{
    /// <summary>
    /// Given for a position above the top. The rest count up from Nil = 0 to Coroutine = 8, so
    /// their order must stay.
    /// </summary>
    None = -1,
    Nil,
    Boolean,
    /// <summary>
    /// A light userdata, a bare pointer. The handles of LuaObjects are full userdata and so of kind
    /// Object.
    /// </summary>
    Handle,
    Number,
    String,
    Table,
    Function,
    Object,
    Coroutine,
}
