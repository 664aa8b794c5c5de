using System.Text;

namespace Orveline.Engine;

/// <summary>One character of a text, or a picture among them, with all that tags say about it.</summary>
internal struct Letter
{
    internal Rune Character;

    /// <summary>Where it begins in the text, tags included.</summary>
    internal int Index;

    /// <summary>Font size in units of the canvas.</summary>
    internal float Size;

    /// <summary>From a colour tag; none takes the colour of the label.</summary>
    internal PackedColour? Colour;

    internal bool IsBold;

    /// <summary>Place among the links of the text; -1 outside.</summary>
    internal int Link;

    /// <summary>Number of an inline picture; -1 for a character.</summary>
    internal int Sprite;

    /// <summary>How far the pen goes on, at full size.</summary>
    internal float Advance;

    /// <summary>Where the pen stands, from the start of the line, in units of the canvas.</summary>
    internal float X;
}
