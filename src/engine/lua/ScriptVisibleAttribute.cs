namespace Orveline.Engine;

/// <summary>
/// Lets Lua scripts see a class. That is all it takes: the class appears as a global of its own name.
/// <list type="bullet">
/// <item>On a class, struct or enum: scripts see every public member that it declares.</item>
/// <item>On single public members of a class without the attribute: scripts see these only.</item>
/// <item><see cref="ScriptHiddenAttribute"/> takes a member of a visible class away again.</item>
/// </list>
/// An heir shows what its base classes show; its own members need the attribute again.
/// Objects of other classes pass through scripts as closed handles.
/// <code>
/// [ScriptVisible]
/// public sealed class Role { public uint id; public void playEffect(int[] ids) { } }
/// </code>
/// <code>
/// local role = Role()                 -- constructor
/// role.id = 12                        -- field or property; an unknown name is an error
/// role:playEffect({ 20000029 })       -- method; a table becomes the array
/// LuaCallCS.saveLocalInt("age", 7)    -- static method
/// role.onDead = function() end        -- delegate; the same function gives an equal delegate
/// role:Get(Text)                      -- a parameter of type Type takes the class itself
/// </code>
/// Lists, arrays and dictionaries of C# behave like tables: the first item is <c>data[1]</c>, the last
/// <c>data[#data]</c>, and "pairs" and "ipairs" walk them. Byte arrays are strings, enums are numbers.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Constructor
    | AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field,
    Inherited = false)]
public sealed class ScriptVisibleAttribute : Attribute;

/// <summary>
/// Takes one member of a <see cref="ScriptVisibleAttribute"/> class away from the scripts. On a property's
/// "set" alone: they may only read it.
/// </summary>
[AttributeUsage(
    AttributeTargets.Constructor | AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field,
    Inherited = false)]
public sealed class ScriptHiddenAttribute : Attribute;
