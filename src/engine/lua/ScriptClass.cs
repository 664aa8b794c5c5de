/*
 * Builds, for one class at a time, the tables through which scripts reach its fields, properties,
 * methods, operators and constructor. Of keeps one result per type; the private constructor
 * collects the visible members from the type up to its last base class, groups them by name and
 * lets Add sort each group into Instance or Static. ScriptCode supplies the callable behind each
 * entry. Show only records what counts as visible, so it has to run before Of is first asked for
 * that type or an heir: tables already built don't change.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Orveline.Engine;

/// <summary>What scripts see of one class: its own visible members and those of its base classes.</summary>
public sealed class ScriptClass
{
    /// <summary>
    /// DeclaredOnly makes each class answer for itself; Chain brings in the base classes, so every
    /// level is judged by its own attributes.
    /// </summary>
    private const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Operator methods that aren't listed here, such as op_Equality, get no entry at all, because
    /// Add leaves out special names.
    /// </summary>
    private static readonly Dictionary<string, string> Operators = new()
    {
        ["op_Addition"] = "__add",
        ["op_Subtraction"] = "__sub",
        ["op_Multiply"] = "__mul",
        ["op_Division"] = "__div",
        ["op_UnaryNegation"] = "__unm",
    };

    /// <summary>
    /// An empty array means all that the type declares; a missing key means that only the
    /// attributes decide.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, string[]> Shown = new();
    private static readonly ConcurrentDictionary<Type, ScriptClass> Known = new();

    private ScriptClass(Type type)
    {
        // The nearest class comes first and GroupBy keeps that order. Add and the choice of
        // overloads both rely on it.
        var members = Chain(type).SelectMany(VisibleMembers).ToList();
        foreach (var group in members.GroupBy(member => member.Name))
            Add(type, group.Key, [.. group]);

        // Invoke needs no attribute here: a delegate can be called from scripts even if nothing of
        // it is shown.
        if (type.IsAssignableTo(typeof(Delegate)))
            Instance.Operators["__call"] = ScriptCode.Call(type.Name, type, [type.GetMethod("Invoke")!]);
        // Two boxes of the same value are different references, so equality has to go by content.
        if (type.IsValueType)
            Instance.Operators["__eq"] = new ScriptMember(type.Name,
                stack => stack.Push(Equals(stack.ReadObject(1), stack.ReadObject(2))));
        // The list also holds constructors of base classes, which can't make this type, hence the
        // filter. Static classes count as abstract too.
        if (!type.IsAbstract && IsVisible(type))
            Constructor = ScriptCode.Create(type, [.. members.OfType<ConstructorInfo>().Where(member => member.DeclaringType == type)]);
    }

    /// <summary>Members of an object.</summary>
    internal Members Instance { get; } = new();

    /// <summary>Members of the class itself.</summary>
    internal Members Static { get; } = new();

    internal ScriptMember? Constructor { get; }

    /// <summary>
    /// Shows a class that can't carry <see cref="ScriptVisibleAttribute"/>, as it comes from a library:
    /// the named public members with all constructors and operators, or all that it declares when none is named.
    /// </summary>
    public static void Show(Type type, params string[] members) => Shown[type] = members;

    internal static ScriptClass Of(Type type) => Known.GetOrAdd(type, static type => new ScriptClass(type));

    /// <summary>
    /// Base classes aren't asked: an heir that declares nothing visible isn't visible itself,
    /// though its tables hold what its bases show.
    /// </summary>
    internal static bool IsVisible(Type type) => IsWhollyVisible(type) || VisibleMembers(type).Any();

    private static bool IsWhollyVisible(Type type) =>
        type.IsDefined(typeof(ScriptVisibleAttribute), false) || Shown.TryGetValue(type, out var members) && members.Length == 0;

    private static IEnumerable<Type> Chain(Type? type)
    {
        for (; type != null; type = type.BaseType)
            yield return type;
    }

    private static IEnumerable<MemberInfo> VisibleMembers(Type type)
    {
        var all = IsWhollyVisible(type);
        var named = Shown.GetValueOrDefault(type);
        // Hidden beats every way of being shown. Naming just "Length" in Show still brings the
        // constructors and the listed operators along.
        return type.GetMembers(Declared).Where(member =>
            (all || member.IsDefined(typeof(ScriptVisibleAttribute), false)
                 || named != null && (named.Contains(member.Name) || member is ConstructorInfo || Operators.ContainsKey(member.Name)))
            && !member.IsDefined(typeof(ScriptHiddenAttribute), false));
    }

    /// <summary>Adds what one name stands for; the nearest class comes first.</summary>
    private void Add(Type type, string name, MemberInfo[] members)
    {
        // The nearest member decides the kind: a field in an heir hides a base method of the same
        // name. Constructors and nested types match no case.
        switch (members[0])
        {
            case FieldInfo field:
                var owner = field.IsStatic ? Static : Instance;
                owner.Getters[name] = ScriptCode.Get(type, field, field.IsStatic);
                // Constants and readonly fields get a getter only.
                if (field is { IsInitOnly: false, IsLiteral: false })
                    owner.Setters[name] = ScriptCode.Set(type, field, field.FieldType, field.IsStatic);
                break;

            // Indexers fail this test and match no later case.
            case PropertyInfo property when property.GetIndexParameters().Length == 0:
                var isStatic = property.GetAccessors()[0].IsStatic;
                owner = isStatic ? Static : Instance;
                if (property.GetMethod is { IsPublic: true })
                    owner.Getters[name] = ScriptCode.Get(type, property, isStatic);
                // An init-only setter carries a required modifier on its return parameter, which
                // is how it is told apart and left out.
                if (property.SetMethod is { IsPublic: true } setter && !setter.IsDefined(typeof(ScriptHiddenAttribute), false)
                    && setter.ReturnParameter.GetRequiredCustomModifiers().Length == 0)
                    owner.Setters[name] = ScriptCode.Set(type, property, property.PropertyType, isStatic);
                break;

            case MethodInfo:
                // DistinctBy keeps the first of equal signatures, so an override replaces the base
                // method and is not offered as a second overload.
                var methods = members.OfType<MethodInfo>().Where(ScriptCode.CanCall).DistinctBy(Signature).ToArray();
                // Static and instance overloads are split because their arguments start at
                // different stack positions.
                foreach (var group in methods.GroupBy(method => method.IsStatic))
                {
                    if (Operators.TryGetValue(name, out var @operator))
                        Instance.Operators[@operator] = ScriptCode.Call(name, type, [.. group]);
                    else if (!group.First().IsSpecialName)
                        (group.Key ? Static : Instance).Methods[name] = ScriptCode.Call(name, type, [.. group]);
                }

                break;
        }
    }

    private static string Signature(MethodInfo method) =>
        string.Join(',', method.GetParameters().Select(parameter => parameter.ParameterType.FullName));

    internal sealed class Members
    {
        public Dictionary<string, ScriptMember> Methods { get; } = [];
        public Dictionary<string, ScriptMember> Getters { get; } = [];
        public Dictionary<string, ScriptMember> Setters { get; } = [];
        public Dictionary<string, ScriptMember> Operators { get; } = [];
    }
}
