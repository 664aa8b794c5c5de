using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Will show the player's place as a picture within an effect.</summary>
[ScriptVisible]
public class EffectsRank : Component;
