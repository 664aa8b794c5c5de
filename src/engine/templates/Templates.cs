using System.Reflection;

namespace Orveline.Engine;

/// <summary>The component types that templates know by name.</summary>
public static class Templates
{
    private static readonly Dictionary<string, Type> Types = [];

    static Templates() => AddAssembly(typeof(Component).Assembly);

    /// <summary>Makes all components of an assembly known. The game hands in its own at the start.</summary>
    public static void AddAssembly(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (!IsUsable(type)) continue;
            if (!Types.TryAdd(type.Name, type) && Types[type.Name] != type)
                throw new ArgumentException($"two components are called {type.Name}: {Types[type.Name].FullName} and {type.FullName}");
        }
    }

    // A class inside another one is that one's own business.
    private static bool IsUsable(Type type) =>
        type is { IsAbstract: false, IsNested: false, IsGenericType: false } && type.IsSubclassOf(typeof(Component)) && !type.IsAssignableTo(typeof(Transform));

    internal static Type? Find(string name) => Types.GetValueOrDefault(name);

    internal static IEnumerable<string> Names => Types.Keys;
}
