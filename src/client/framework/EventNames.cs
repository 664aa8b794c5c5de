using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>
/// The name under which the bus and the scripts know an event. Its kind tells the compiler what the event carries:
/// <see cref="Signal"/>, <see cref="Event{T}"/> or <see cref="Question{TAsked,TAnswer}"/>.
/// </summary>
public abstract class EventName(string name)
{
    public string name { get; } = name;

    public override string ToString() => name;
}

/// <summary>Says no more than that something has happened.</summary>
public sealed class Signal(string name) : EventName(name);

/// <summary>Tells something.</summary>
/// <param name="fromTable">How it is read where the scripts tell it, as a table.</param>
public sealed class Event<T>(string name, Func<LuaTable, T>? fromTable = null) : EventName(name)
{
    internal T read(object? data) =>
        data is LuaTable table && fromTable != null ? fromTable(table) : TypedEvents.read<T>(data);
}

/// <summary>Asks about something, and is answered by whoever listens: at once, or later.</summary>
public sealed class Question<TAsked, TAnswer>(string name) : EventName(name);

/// <summary>What an event tells, when the scripts know it in another form: as a list, whose places they count.</summary>
public interface IToldAsList
{
    List<object?> toList();
}
