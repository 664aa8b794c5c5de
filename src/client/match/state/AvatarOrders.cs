namespace Orveline.Client;

// What the events tell the players' avatars.

public readonly record struct AvatarWalk(string uid, ConvertData way);

public readonly record struct AvatarTaunt(string uid, string targetUid);

/// <param name="arrives">on the board that is watched; else it leaves</param>
public readonly record struct AvatarJourney(string uid, bool arrives);
