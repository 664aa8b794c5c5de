namespace Orveline.Engine;

/// <summary>Something that happens so many seconds into a clip: what is called ("OnHit"), and with which text.</summary>
public readonly record struct ClipEvent(float Seconds, string Name, string Text = "");
