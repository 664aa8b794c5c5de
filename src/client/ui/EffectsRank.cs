using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Shows the player's place as a picture within an effect.</summary>
[ScriptVisible]
public class EffectsRank : Component;
