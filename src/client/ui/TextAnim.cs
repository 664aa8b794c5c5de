using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Will let a number roll to its new value, digit by digit.</summary>
[ScriptVisible]
public class TextAnim : Component;
