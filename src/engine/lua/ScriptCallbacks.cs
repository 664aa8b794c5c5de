using System.Reflection;

namespace Orveline.Engine;

/// <summary>
/// A script's function in a field of a component holds the widgets that it uses, and they hold it: neither garbage
/// collector sees the whole ring. So a component forgets its script functions when it is destroyed.
/// </summary>
internal static class ScriptCallbacks
{
    private static readonly Dictionary<Type, FieldInfo[]> Fields = [];

    internal static void Forget(Component component)
    {
        foreach (var field in FieldsOf(component.GetType()))
        {
            if (field.GetValue(component) is Delegate callback && callback.HasScript()) field.SetValue(component, null);
        }
    }

    private static bool HasScript(this Delegate callback) =>
        callback.HasSingleTarget ? callback.Target is LuaFunction : callback.GetInvocationList().Any(HasScript);

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (Fields.TryGetValue(type, out var known)) return known;

        var found = new List<FieldInfo>();
        for (var at = type; at != typeof(Component); at = at!.BaseType)
            found.AddRange(at!.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Where(field => field.FieldType.IsAssignableTo(typeof(Delegate))));
        return Fields[type] = [.. found];
    }
}
