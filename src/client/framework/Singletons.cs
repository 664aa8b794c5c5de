using System.Reflection;

namespace Orveline.Client.Framework;

/// <summary>
/// All objects of which the process has one. A new game in the same process (each test is one)
/// begins with <see cref="Reset"/>.
/// </summary>
public static class Singletons
{
    private static readonly List<Action> _resets = [];

    /// <summary>Forgets every <see cref="Singleton{T}"/> and runs what was registered with <see cref="OnReset"/>.</summary>
    public static void Reset()
    {
        Action[] resets;
        lock (_resets) resets = [.. _resets];
        foreach (var reset in resets) reset();
    }

    /// <summary>For static state that isn't a single object: how it gets back to its first values.</summary>
    public static void OnReset(Action reset)
    {
        lock (_resets) _resets.Add(reset);
    }
}

/// <summary>
/// The place of the one object of a class, kept in a static field: made on first use when it has a
/// factory, otherwise set by its owner.
/// </summary>
public sealed class Singleton<T> where T : class
{
    private readonly Func<T>? _create;

    public Singleton(Func<T>? create = null)
    {
        _create = create;
        Singletons.OnReset(() => Current = null);
    }

    /// <summary>The object if there is one already.</summary>
    public T? Current { get; set; }

    /// <summary>The object, made now if need be.</summary>
    public T Value => Current ??= _create?.Invoke()
        ?? throw new InvalidOperationException($"{typeof(T).Name} was asked for before it was set");
}

/// <summary>Brings the static settings of a class back to what they were.</summary>
public static class FirstValues
{
    /// <summary>Remembers them as they are now; call it from the class's static constructor.</summary>
    public static Action Of(Type type)
    {
        var settings = type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(field => field is { IsInitOnly: false, IsLiteral: false })
            .Select(field => (field, value: field.GetValue(null)))
            .ToArray();
        return () =>
        {
            foreach (var (field, value) in settings) field.SetValue(null, value);
        };
    }
}
