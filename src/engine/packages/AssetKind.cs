namespace Orveline.Engine;

/// <summary>How files of one kind become assets, and what stands in for a broken or missing one.</summary>
internal sealed record AssetKind(Type Type, Func<AssetFile, object> Read, Func<string, object> MakePlaceholder);
