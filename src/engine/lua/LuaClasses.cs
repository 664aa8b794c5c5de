/*
 * Turns C# types into Lua tables: it pushes a bridge function, then a name and tables of members
 * as its arguments, and runs it. MetatableOf does so for objects and caches the registry reference
 * by type. PushGlobal does so for classes and enums and leaves the table on the stack for its
 * caller. It also notes the address of a class table, by which FindType gets back from a Lua value
 * to the type.
 */
using System.Collections;

namespace Orveline.Engine;

/// <summary>Builds what a runtime's scripts see of C# types: one metatable a type, when its first object comes.</summary>
internal sealed class LuaClasses(LuaRuntime runtime)
{
    private readonly Dictionary<Type, int> _metatables = [];
    /// <summary>
    /// Keyed by the address of the class table. Enums are not entered, so FindType gives null for
    /// them.
    /// </summary>
    private readonly Dictionary<nint, Type> _types = [];

    /// <summary>The registry reference of the metatable that objects of the type get.</summary>
    public int MetatableOf(LuaStack stack, Type type)
    {
        if (_metatables.TryGetValue(type, out var known)) return known;

        // Room for the function that builds it and for its arguments.
        stack.Reserve(12);
        var members = ScriptClass.Of(type).Instance;
        // A copy, so that the operators added here stay out of the dictionary that ScriptClass
        // holds. The indexer replaces a "__tostring" that is already there.
        var operators = new Dictionary<string, ScriptMember>(members.Operators)
        {
            ["__tostring"] = new(type.Name, self => self.PushText(self.ReadObject(1)?.ToString() ?? "")),
        };
        // A type with methods or getters of its own keeps to those, even if it is a list.
        if (members is { Methods.Count: 0, Getters.Count: 0 })
            AddCollection(operators, type);

        // The bridge takes its arguments by position: the name, four tables and the collector make
        // the 6 given below.
        runtime.PushBridge(stack, "objects");
        stack.PushText(type.Name);
        PushMembers(stack, members.Methods);
        PushMembers(stack, members.Getters);
        PushMembers(stack, members.Setters);
        PushMembers(stack, operators);
        LuaRuntime.PushCollector(stack);
        runtime.RunBridge(stack, arguments: 6);
        // Stored only after the bridge has run, so a failed build is tried again at the next call.
        return _metatables[type] = LuaNative.Ref(stack.State, LuaNative.Registry);
    }

    /// <summary>Puts the table on the stack that stands for the class itself.</summary>
    public void PushGlobal(LuaStack stack, Type type)
    {
        if (type.IsEnum)
        {
            runtime.PushBridge(stack, "enum");
            stack.PushText(type.Name);
            stack.PushTable();
            // Goes by name, not by value, so two names for one number both get a field.
            foreach (var name in Enum.GetNames(type))
            {
                stack.PushObject(Enum.Parse(type, name));
                stack.SetField(-2, name);
            }

            runtime.RunBridge(stack, arguments: 2);
            return;
        }

        var visible = ScriptClass.Of(type);
        runtime.PushBridge(stack, "class");
        stack.PushText(type.Name);
        PushMembers(stack, visible.Static.Methods);
        PushMembers(stack, visible.Static.Getters);
        PushMembers(stack, visible.Static.Setters);
        // Nil holds the constructor's place, so that the count of 5 stays right.
        if (visible.Constructor is { } constructor)
            runtime.PushMember(stack, constructor);
        else
            stack.PushNil();
        runtime.RunBridge(stack, arguments: 5);

        // Kept, so that no other table ever has its address.
        _types[LuaNative.ToPointer(stack.State, -1)] = type;
        // Ref takes the value that it stores off the stack; the copy leaves the table there for
        // the caller.
        stack.PushCopy(-1);
        LuaNative.Ref(stack.State, LuaNative.Registry);
    }

    /// <summary>The class that a global stands for, so that scripts can name one: "object:Get(Text)".</summary>
    public Type? FindType(LuaStack stack, int index) =>
        _types.GetValueOrDefault(LuaNative.ToPointer(stack.State, index));

    private void PushMembers(LuaStack stack, Dictionary<string, ScriptMember> members)
    {
        stack.PushTable(0, members.Count);
        foreach (var (name, member) in members)
        {
            runtime.PushMember(stack, member);
            stack.SetField(-2, name);
        }
    }

    /// <summary>Lists, arrays and dictionaries read, write and walk like a script's own tables.</summary>
    private static void AddCollection(Dictionary<string, ScriptMember> operators, Type type)
    {
        // These are the interfaces without type parameters: a type that has only the generic ones
        // gets no operators here.
        if (type.IsAssignableTo(typeof(IDictionary)))
        {
            var (keyType, valueType) = LuaConversion.DictionaryTypes(type) ?? (typeof(object), typeof(object));
            operators["__len"] = Member(stack => stack.Push(Self<IDictionary>(stack).Count));
            operators["__index"] = Member(stack =>
                stack.PushObject(Self<IDictionary>(stack)[LuaConversion.Read(stack, 2, keyType)!]));
            operators["__newindex"] = Member(stack =>
            {
                var key = LuaConversion.Read(stack, 2, keyType)!;
                // As in a Lua table, assigning nil removes the key.
                if (stack.Kind(3) == LuaKind.Nil)
                    Self<IDictionary>(stack).Remove(key);
                else
                    Self<IDictionary>(stack)[key] = LuaConversion.Read(stack, 3, valueType);
                stack.PushNil();
            });
            // The keys are copied into a new table first, so a script may change the dictionary
            // while it walks them.
            operators["keys"] = Member(stack => PushItems(stack, Self<IDictionary>(stack).Keys));
        }
        else if (type.IsAssignableTo(typeof(IList)))
        {
            var itemType = LuaConversion.ItemType(type) ?? typeof(object);
            operators["__len"] = Member(stack => stack.Push(Self<IList>(stack).Count));
            operators["__index"] = Member(stack =>
            {
                var list = Self<IList>(stack);
                var position = Position(stack);
                // Lua counts from 1: position 3 reads list[2]. Past the end it gives null instead
                // of throwing.
                stack.PushObject(position <= list.Count ? list[position - 1] : null);
            });
            operators["__newindex"] = Member(stack =>
            {
                var list = Self<IList>(stack);
                var position = Position(stack);
                var item = LuaConversion.Read(stack, 3, itemType);
                // Only the place right after the end appends: with 3 items, position 4 adds one,
                // while 5 reaches list[4] and throws. An array can't grow, so its Add throws too.
                if (position == list.Count + 1)
                    list.Add(item);
                else
                    list[position - 1] = item;
                stack.PushNil();
            });
            operators["keys"] = Member(stack => PushItems(stack, Enumerable.Range(1, Self<IList>(stack).Count)));
        }

        // Cuts the arity off a generic name: "List`1" becomes "List".
        ScriptMember Member(Action<LuaStack> body) => new(type.IsArray ? "array" : type.Name.Split('`')[0], body);
    }

    private static T Self<T>(LuaStack stack) where T : class => stack.ReadSelf() as T ?? (T)stack.RefuseSelf(typeof(T));

    /// <summary>
    /// Refuses what is no number or is below 1, so callers may subtract 1 without going negative.
    /// The upper end is left to them.
    /// </summary>
    private static int Position(LuaStack stack)
    {
        if (stack.Kind(2) != LuaKind.Number || stack.Read<int>(2) < 1)
            throw new LuaArgumentException(2, $"a list has items from 1 to #list, not '{stack.ReadObject(2)}'");
        return stack.Read<int>(2);
    }

    private static void PushItems(LuaStack stack, IEnumerable items)
    {
        stack.PushTable();
        var position = 0;
        foreach (var item in items)
        {
            stack.PushObject(item);
            stack.SetItem(-2, ++position);
        }
    }
}
