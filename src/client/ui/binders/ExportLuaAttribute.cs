namespace Orveline.Client;

/// <summary>Marks a widget that the scripts reach by its field's name, and says what it is.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ExportLuaAttribute(string comment) : Attribute
{
    public string comment { get; } = comment;
}
