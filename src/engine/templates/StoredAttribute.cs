namespace Orveline.Engine;

/// <summary>Lets templates set a field or property that isn't public.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class StoredAttribute : Attribute;
