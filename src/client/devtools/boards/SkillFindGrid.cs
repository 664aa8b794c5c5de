namespace Orveline.Client.DevTools;

/// <summary>A cell where a skill may take its caster.</summary>
public sealed class SkillFindGrid : MarkedGrid;
