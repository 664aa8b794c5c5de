namespace Orveline.Engine;

/// <summary>Something that happens so many seconds into a clip, such as "OnHit" with a text.</summary>
public readonly record struct ClipEvent(float Seconds, string Name, string Text = "");
