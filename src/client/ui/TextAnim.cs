using Orveline.Engine;

namespace Orveline.Client;

/// <summary>A number that rolls to its new value, digit by digit.</summary>
[ScriptVisible]
public class TextAnim : Component;
