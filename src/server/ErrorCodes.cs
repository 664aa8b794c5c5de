namespace Orveline.Server;

/// <summary>
/// Why a request wasn't carried out. The client's content has a text for each. What a match refuses is in
/// <see cref="Matches.Refusal"/>.
/// </summary>
public static class ErrorCodes
{
    /// <summary>It can't be read.</summary>
    public const int BadMessage = 300;

    public const int WrongPassword = 171;
    public const int NoName = 227;
    public const int LongName = 228;

    /// <summary>The server's disk is full, damaged or can't be written.</summary>
    public const int NotSaved = 229;
    public const int UnknownPlayer = 230;

    /// <summary>Asked for something that only somebody else may have.</summary>
    public const int NotAllowed = 231;
    public const int TooManyNotes = 232;

    /// <summary>Nobody has this name. Who comes with it again is a new player.</summary>
    public const int NewName = 233;

    // ---- At the table ----
    public const int NotHere = 241;
    public const int InMatch = 242;
    public const int TableFull = 243;
    public const int InvitationOver = 244;
}
