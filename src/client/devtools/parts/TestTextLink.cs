namespace Orveline.Client.DevTools;

/// <summary>Opens the links of its text, as the game's own texts do.</summary>
public sealed class TestTextLink : TMPLinkBindler;
