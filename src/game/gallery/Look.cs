using Orveline.Client;
using Orveline.Engine;

namespace Orveline.Game.Gallery;

/// <summary>The colours of the interface and of the heroes' marks. What a colour means never changes.</summary>
internal static class Look
{
    internal static readonly Colour Ink = Colour.Parse("33201A");
    internal static readonly Colour PaleInk = Colour.Parse("7A5A42");
    internal static readonly Colour Cream = Colour.Parse("FFF3DC");
    internal static readonly Colour PaleCream = Colour.Parse("D9BF96");
    internal static readonly Colour Heading = Colour.Parse("F0CC7C");
    internal static readonly Colour Value = Colour.Parse("FFE6A6");
    internal static readonly Colour Engraved = Colour.Parse("4A2C12");
    internal static readonly Colour Dark = Colour.Parse("26140C");

    internal static readonly Colour Own = RoleBindler.ownSide;
    internal static readonly Colour Enemy = RoleBindler.enemySide;

    /// <summary>For one, two and three stars.</summary>
    internal static readonly IReadOnlyList<Colour> Stars = RoleBindler.starColours;
}
