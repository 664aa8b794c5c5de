namespace Orveline.Engine.UI;

/// <summary>How an image fits its picture into its rectangle.</summary>
public enum ImageKind
{
    /// <summary>Stretched as a whole.</summary>
    Simple,

    /// <summary>The border keeps its width, only the middle is stretched.</summary>
    Sliced,

    /// <summary>Repeated in its own size.</summary>
    Tiled,

    /// <summary>Shown in part, after <see cref="Image.FillAmount"/>.</summary>
    Filled,
}

/// <summary>From where a filled image grows.</summary>
public enum FillMethod
{
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,

    /// <summary>Around its middle, from the top.</summary>
    Clockwise,
    Anticlockwise,
}
