using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Will draw a guiding line, bit by bit.</summary>
[ScriptVisible]
public class LineAnim : Component;
