using System.Reflection;

namespace Orveline.Engine;

/// <summary>
/// A field or property that templates set by its name: public, or marked with <see cref="StoredAttribute"/>.
/// Callbacks are none of them: they are set by code.
/// </summary>
internal sealed class Member
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, Dictionary<string, Member>> OfTypes = [];

    private readonly FieldInfo? _field;
    private readonly MethodInvoker? _set;
    private readonly MethodInvoker? _get;

    private Member(FieldInfo field) => (Name, Type, _field) = (field.Name, field.FieldType, field);

    private Member(PropertyInfo property)
    {
        (Name, Type) = (property.Name, property.PropertyType);
        _set = MethodInvoker.Create(property.SetMethod!);
        if (property.GetMethod is { } get) _get = MethodInvoker.Create(get);
    }

    public string Name { get; }

    public Type Type { get; }

    public bool IsReadable => _field != null || _get != null;

    /// <summary>The settable members of a type by name: those of its base types first, each in its declared order.</summary>
    public static Dictionary<string, Member> Of(Type type)
    {
        if (OfTypes.TryGetValue(type, out var members)) return members;

        members = type.BaseType == null || type.BaseType == typeof(object) ? [] : new Dictionary<string, Member>(Of(type.BaseType));
        foreach (var field in type.GetFields(Declared))
        {
            if (IsStored(field, field.IsPublic && !field.IsInitOnly, field.FieldType)) members[field.Name] = new Member(field);
        }

        foreach (var property in type.GetProperties(Declared))
        {
            if (property.SetMethod is { } set && property.GetIndexParameters().Length == 0 && IsStored(property, set.IsPublic, property.PropertyType))
                members[property.Name] = new Member(property);
        }

        return OfTypes[type] = members;
    }

    public void Set(object target, object? value)
    {
        if (_field != null) _field.SetValue(target, value);
        else _set!.Invoke(target, value);
    }

    public object? Get(object target) => _field != null ? _field.GetValue(target) : _get!.Invoke(target);

    private static bool IsStored(MemberInfo member, bool isPublic, Type type) =>
        (isPublic || member.IsDefined(typeof(StoredAttribute))) && !type.IsAssignableTo(typeof(Delegate));
}
