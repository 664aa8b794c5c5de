namespace Orveline.Server.Matches;

/// <summary>What is kept of a match for one of its players.</summary>
/// <param name="Began">when the fighting began</param>
/// <param name="Table">1 is the easiest, 4 the hardest</param>
/// <param name="Rounds">fights until the player was out, or had won</param>
/// <param name="Place">from 1 to 8</param>
/// <param name="ExperienceChange">what is added to the rank experience; never more is taken than the player had</param>
/// <param name="Heroes">those that stood on the board at the end</param>
/// <param name="Fetters">the races and jobs that helped each other then</param>
public sealed record MatchRecord(
    DateTimeOffset Began, TimeSpan Duration, int Table, int Rounds, int Place, int ExperienceChange,
    IReadOnlyList<RecordedHero> Heroes, IReadOnlyList<RecordedFetter> Fetters);

public sealed record RecordedHero(uint Id, int Star, int Quality);

/// <param name="Id">of the race or job</param>
public sealed record RecordedFetter(int Id, int Level, int Heroes);
