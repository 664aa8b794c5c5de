using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Draws a guiding line, bit by bit.</summary>
[ScriptVisible]
public class LineAnim : Component;
