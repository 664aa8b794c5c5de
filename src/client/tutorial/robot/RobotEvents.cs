namespace Orveline.Client.Robot;

// What the events of a locally decided fight carry.

/// <param name="cell">where the role goes</param>
public sealed record RobotMove(uint roleId, uint cell, float seconds, uint sceneId);

/// <summary>A role casts a skill on another. The values are those of the caster.</summary>
public sealed record RobotCast(uint skillId, uint casterId, uint targetId, int hp, int mp, int column, int row, uint sceneId);

public sealed record RobotBrokenCast(uint roleId, uint skillId);

/// <summary>A role was hit. The values are those that it has left.</summary>
public sealed record RobotWound(uint roleId, int hp, int mp, bool isDeath, int column, int row, uint attackerId, uint sceneId);
