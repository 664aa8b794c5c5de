using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>The place for commands among the participants. The game has none.</summary>
public sealed class CommandManager : Command;
