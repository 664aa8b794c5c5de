/*
 * Keeps the icon outlines as Shapes under short names, built from path data when the class is
 * first used and then shared by its callers. Coordinates run from 0 to 24 with y downwards, and a
 * caller brings a shape to its own size with Place, as Effects does with a factor of pixels
 * divided by Size. Names lists what can be asked for, and Get hands out one shape. Effects takes
 * several of its flying things and its star from here, so a changed outline changes those pictures
 * too.
 */
namespace Orveline.Content.Pictures;

/// <summary>The outlines of all icons, in a square with sides of 24.</summary>
internal static class IconShapes
{
    /// <summary>
    /// The side of the square in which the paths are written. Effects divides picture sizes by it,
    /// 64 / 24 = 2.67 and 32 / 24 = 1.33, and it has to be a float for that: whole numbers would
    /// give 2 and 1. Changing it does not rescale the paths; they would merely be placed at the
    /// wrong size, so the strings would have to change with it.
    /// </summary>
    public const float Size = 24;
    /// <summary>
    /// The stroke for icons made of lines, in the units of the paths, so it grows with the icon: in
    /// a picture of 32 pixels it would be about 3.5 wide. Sharing one value keeps arrows, signs and
    /// the clock equally heavy. Effects passes its own, thinner widths for the line shapes it makes
    /// itself.
    /// </summary>
    private const float LineWidth = 2.6f;

    /// <summary>
    /// Icons with cut-outs, such as the eye sockets of bone, go through WithHoles, and strokes go
    /// through Lines. The swords use Solid, because their two outlines cross and the shared part
    /// has to stay filled. In help, the last stroke is 0.01 long, so the line width alone makes it
    /// a dot. A name entered twice raises no error: the later entry replaces the earlier one. An
    /// exception while these are built would surface at the first use of the class, and in Effects
    /// as well, which calls Get while it sets up its own shapes.
    /// </summary>
    private static readonly Dictionary<string, Shape> _shapes = new()
    {
        // Races
        ["human"] = Shape.WithHoles("M3 7l4.6 4.2L12 4l4.4 7.2L21 7l-1.8 9.5H4.8zM5 18h14v2.5H5z"),
        ["elf"] = Shape.WithHoles("M19.5 3C9 3 4 8 4.5 16l-1.7 4.2 2 .8 1.7-3.6C14.5 18.5 20 13 19.5 3zM7.5 15.5C9.5 11.5 12.5 8.8 16 7c-2 3.2-4.8 6-8.5 8.5z"),
        ["orc"] = Shape.WithHoles("M3.5 4C3 12 5.5 17 11 20.5 9 15.5 9 11 10 7.5 7.5 7.2 5 6 3.5 4zM20.5 4C21 12 18.5 17 13 20.5c2-5 2-9.5 1-13C16.5 7.2 19 6 20.5 4z"),
        ["fox"] = Shape.WithHoles("M3 3l6 4.5h6L21 3v8.5L12 21 3 11.5zM7.3 11l3.2 2.2v-1.5zM16.7 11l-3.2 2.2v-1.5zM12 18.6l1.5-1.7h-3z"),
        ["bone"] = Shape.WithHoles("M12 2.5A8.3 8.3 0 0 0 3.7 11c0 2.8 1.2 4.6 3.3 5.7V21h2.6v-2h1.2v2h2.4v-2h1.2v2H17v-4.3c2.1-1.1 3.3-2.9 3.3-5.7A8.3 8.3 0 0 0 12 2.5zM8.7 9a2.2 2.2 0 1 1 0 4.4 2.2 2.2 0 0 1 0-4.4zM15.3 9a2.2 2.2 0 1 1 0 4.4 2.2 2.2 0 0 1 0-4.4z"),
        ["dwarf"] = Shape.WithHoles("M4 4h12l4.5 4.5H16V10h-2.3v11.5h-3.4V10H4z"),

        // Jobs
        ["knight"] = Shape.WithHoles("M12 2l8.5 2.8v6.4c0 5.3-3.3 8.8-8.5 10.8-5.2-2-8.5-5.5-8.5-10.8V4.8zM10.8 6v3.7H7.2v2.5h3.6v5.6h2.4v-5.6h3.6V9.7h-3.6V6z"),
        ["mage"] = Shape.WithHoles("M13.5 2c-.3 1.3 1.2 2.4 2 3.2-1.2 0-1.6.5-1.3 1.5L16.5 14c-3 1.2-6 1.2-9 0zM2 15.5c6 3.2 14 3.2 20 0 0 3.5-5 5.5-10 5.5S2 19 2 15.5z"),
        ["hunter"] = Shape.Lines("M6 3c9 1.5 13.5 6 15 15M6 3l15 15M3.5 20.5L14 10M14 10v4.5M14 10H9.5M3.5 20.5v-3.7M3.5 20.5h3.7", LineWidth),
        ["rogue"] = Shape.WithHoles("M12 1.5l3 5.5v7.5H9V7zM5.5 15.5h13v2.6h-13zM10.6 18.1h2.8v4.4h-2.8z"),
        ["priest"] = Shape.WithHoles("M12 7.4a4.6 4.6 0 1 1 0 9.2 4.6 4.6 0 0 1 0-9.2zM10.8 1.5h2.4l-.4 4.3h-1.6zM10.8 22.5h2.4l-.4-4.3h-1.6zM1.5 10.8v2.4l4.3-.4v-1.6zM22.5 10.8v2.4l-4.3-.4v-1.6zM3.7 5.4l1.7-1.7 2.8 3.4-1.1 1.1zM20.3 5.4l-1.7-1.7-2.8 3.4 1.1 1.1zM3.7 18.6l1.7 1.7 2.8-3.4-1.1-1.1zM20.3 18.6l-1.7 1.7-2.8-3.4 1.1-1.1z"),
        ["berserk"] = Shape.WithHoles("M10.8 2h2.4v20h-2.4zM9.8 5.5C7.5 5.5 5.5 4.5 4.5 3 1.5 7 1.5 12 4.5 16c1-1.5 3-2.5 5.3-2.5zM14.2 5.5c2.3 0 4.3-1 5.3-2.5 3 4 3 9 0 13-1-1.5-3-2.5-5.3-2.5z"),

        // Commands
        ["gear"] = Shape.WithHoles("M10 2h4l.6 2.8 1.9.8 2.4-1.5 2.8 2.8-1.5 2.4.8 1.9L22 10v4l-2.8.6-.8 1.9 1.5 2.4-2.8 2.8-2.4-1.5-1.9.8L14 22h-4l-.6-2.8-1.9-.8-2.4 1.5-2.8-2.8 1.5-2.4-.8-1.9L2 14v-4l2.8-.6.8-1.9-1.5-2.4 2.8-2.8 2.4 1.5 1.9-.8zM12 8.3a3.7 3.7 0 1 0 0 7.4 3.7 3.7 0 0 0 0-7.4z"),
        ["mail"] = Shape.WithHoles("M2 5.5h20L12 13zM2 8l10 7.3L22 8v11H2z"),
        ["friends"] = Shape.WithHoles("M8.5 4a3.8 3.8 0 1 1 0 7.6 3.8 3.8 0 0 1 0-7.6zM1.5 20c0-4.7 2.8-7 7-7s7 2.3 7 7zM16.3 5.5a3.2 3.2 0 1 1 0 6.4 3.2 3.2 0 0 1 0-6.4zM17.2 20c0-2.7-.7-4.8-2.2-6.3 4.5-.8 7.5 1.5 7.5 6.3z"),
        ["notice"] = Shape.WithHoles("M3 9h4l9-5v16l-9-5H3zM18 8.5c2.7 1.5 2.7 5.5 0 7zM6 16h3.2l1.3 5H7.3z"),
        ["chat"] = Shape.WithHoles("M3 4h18v12.5h-9L6.5 21v-4.5H3zM6.5 8v1.8h11V8zM6.5 11.5v1.8h7.5v-1.8z"),
        ["help"] = Shape.Lines("M8 8.5C8 3 16.5 3.5 16 9c-.3 2.7-4 2.8-4 6M12 20v.01", LineWidth),
        ["rank"] = Shape.WithHoles("M6 3h12v2h4c0 5-2 7.5-5 8-1 1.7-2.3 2.6-4 3v2.5h4V21H7v-2.5h4V16c-1.7-.4-3-1.3-4-3-3-.5-5-3-5-8h4zM4.3 7c.3 1.8 1 3 2 3.7L6 7zM19.7 7H18l-.3 3.7c1-.7 1.7-1.9 2-3.7z"),
        ["task"] = Shape.WithHoles("M5 3h14v18H5zM7.5 7.5l1.7 1.7 2.8-3-1.2-1.1-1.7 1.8-.6-.6zM13 7v1.8h4V7zM7.5 13.5l1.7 1.7 2.8-3-1.2-1.1-1.7 1.8-.6-.6zM13 13v1.8h4V13z"),
        ["bag"] = Shape.WithHoles("M9 6V3.5h6V6h3c1.5 2 2.5 5 2.5 8.5V21h-17v-6.5C3.5 11 4.5 8 6 6zM10.8 5.3V6h2.4v-.7zM3.5 13v1.8H10v2.7h4v-2.7h6.5V13z"),
        ["book"] = Shape.WithHoles("M2 4.5c3.5-1.3 7-1 9.2 1V20c-2.3-1.6-5.7-1.9-9.2-.8zM22 4.5c-3.5-1.3-7-1-9.2 1V20c2.3-1.6 5.7-1.9 9.2-.8z"),
        ["lineup"] = Shape.WithHoles("M3 3h5v5H3zM9.5 3h5v5h-5zM16 9.5h5v5h-5zM9.5 9.5h5v5h-5zM3 16h5v5H3zM16 16h5v5h-5z"),
        ["shop"] = Shape.WithHoles("M3 3h18l1 6c-1 2.4-4 2.4-5 .3-1 2.3-4 2.3-5 0-1 2.3-4 2.3-5 0-1 2.1-4 2.1-5-.3zM4 12.8h16V21H4zM7 15v6h4v-6z"),
        ["skin"] = Shape.WithHoles("M8 3c2 2 6 2 8 0l6 4-3 4.5-2-1V21H7V10.5l-2 1L2 7z"),
        ["lock"] = Shape.WithHoles("M7 10V7.5a5 5 0 0 1 10 0V10h2.5v11h-15V10zM9.5 10h5V7.5a2.5 2.5 0 0 0-5 0zM10.8 14v4h2.4v-4z"),
        ["unlock"] = Shape.WithHoles("M7 10V6.5a5 5 0 0 1 9.8-1.3l-2.4.8A2.5 2.5 0 0 0 9.5 6.5V10h10v11h-15V10zM10.8 14v4h2.4v-4z"),
        ["refresh"] = Shape.Lines("M20 12a8 8 0 1 1-2.6-5.9M20.5 3v5h-5", LineWidth),
        ["sound"] = Shape.WithHoles("M3 9h4l6-5v16l-6-5H3zM15.5 7.5c3.5 2 3.5 7 0 9zM18 4.5c6 3.5 6 11.5 0 15l-.9-1.7c4.2-3 4.2-8.6 0-11.6z"),
        ["music"] = Shape.WithHoles("M8 5l12-2.5V16a3.3 2.8 0 1 1-2.5-2.7V7.8L10.5 9.3V18.5A3.3 2.8 0 1 1 8 15.8z"),
        ["globe"] = Shape.Lines("M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18zM3.5 12h17M12 3c-5 5-5 13 0 18M12 3c5 5 5 13 0 18", LineWidth),
        ["people"] = Shape.WithHoles("M12 2.5a4 4 0 1 1 0 8 4 4 0 0 1 0-8zM5 21.5c0-2 1-3 2.5-3.5 1.5-3 2-5 2-6.5h5c0 1.5.5 3.5 2 6.5 1.5.5 2.5 1.5 2.5 3.5z"),
        ["star"] = Shape.WithHoles("M12 1.8l3 6.7 7.2.8-5.4 4.9 1.5 7.2L12 17.7l-6.3 3.7 1.5-7.2-5.4-4.9 7.2-.8z"),
        ["heart"] = Shape.WithHoles("M12 21C5 15.5 2 12 2 8.2A5.2 5.2 0 0 1 12 6a5.2 5.2 0 0 1 10 2.2C22 12 19 15.5 12 21z"),
        ["swords"] = Shape.Solid("M21.5 2.5L20.6 6.4L11.7 15.3L14.5 18.0L12.6 19.8L9.5 16.7L7.1 19.1L6.6 20.8L3.3 20.7L3.2 17.4L4.9 16.9L7.3 14.5L4.2 11.4L6.0 9.5L8.7 12.3L17.6 3.4zM2.5 2.5L6.4 3.4L15.3 12.3L18.0 9.5L19.8 11.4L16.7 14.5L19.1 16.9L20.8 17.4L20.7 20.7L17.4 20.8L16.9 19.1L14.5 16.7L11.4 19.8L9.5 18.0L12.3 15.3L3.4 6.4z"),
        ["flame"] = Shape.WithHoles("M12.5 1.5c1 4 6.5 6.5 6.5 13a7 7 0 0 1-14 0c0-3 1.5-5 3-6.5 0 2 .5 3 1.8 3.7C9.5 8 10 4.5 12.5 1.5zM12 13c-1.8 1.6-2.6 2.7-2.6 4.2a2.6 2.6 0 0 0 5.2 0c0-1.5-.8-2.6-2.6-4.2z"),
        ["gavel"] = Shape.WithHoles("M9.5 2.5l7 7-1.6 1.6-.7-.3-3.3 3.3.3.7-1.6 1.6-7-7 1.6-1.6.7.3L8.2 4.8l-.3-.7zM13.6 12.5l1.9-1.9 6.7 6.7-1.9 1.9zM2.5 18.5h10.5v3H2.5z"),
        ["bolt"] = Shape.WithHoles("M13.5 1.5L4.5 13.5h6l-2 9 11-13h-6.5z"),
        ["eye"] = Shape.WithHoles("M12 5c5 0 8.5 3.5 10.5 7-2 3.5-5.5 7-10.5 7S3.5 15.5 1.5 12C3.5 8.5 7 5 12 5zM12 8a4 4 0 1 0 0 8 4 4 0 0 0 0-8zM12 10.2a1.8 1.8 0 1 1 0 3.6 1.8 1.8 0 0 1 0-3.6z"),
        ["clock"] = Shape.Lines("M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18zM12 7.5V12l3.5 2", LineWidth),
        ["plus"] = Shape.Lines("M12 5v14M5 12h14", LineWidth),
        ["minus"] = Shape.Lines("M5 12h14", LineWidth),
        ["check"] = Shape.Lines("M4.5 12.5l5 5 10-11", LineWidth),
        ["cross"] = Shape.Lines("M6 6l12 12M18 6L6 18", LineWidth),
        ["up"] = Shape.Lines("M5 14.5l7-7 7 7", LineWidth),
        ["down"] = Shape.Lines("M5 9.5l7 7 7-7", LineWidth),
        ["right"] = Shape.Lines("M9 5l7 7-7 7", LineWidth),
        ["left"] = Shape.Lines("M15 5l-7 7 7 7", LineWidth),
        ["bars"] = Shape.WithHoles("M3 12h4v9H3zM10 3h4v18h-4zM17 8h4v13h-4z"),
        ["flag"] = Shape.WithHoles("M5 2h2.4v20H5zM8.5 3.5c4-2 7 2 11.5 0v9.5c-4.5 2-7.5-2-11.5 0z"),

        // Equipment
        ["sword"] = Shape.WithHoles("M20.5 3.5l-1 5L10 18l-1.2-1.2-2 2 1.2 1.2-1.7 1.7-4-4L4 16l1.2 1.2 2-2L6 14l9.5-9.5z"),
        ["armour"] = Shape.WithHoles("M7.5 3c1 2 8 2 9 0l5 3-1.5 5-2.5-.5V20c-3.3 2-7.7 2-11 0v-9.5L4 11 2.5 6zM11 9v9h2V9z"),
        ["staff"] = Shape.WithHoles("M16.5 2a5.5 5.5 0 1 1-2.6 10.3L5 22l-3-3 9.7-8.9A5.5 5.5 0 0 1 16.5 2zM16.5 4.6a2.9 2.9 0 1 0 0 5.8 2.9 2.9 0 0 0 0-5.8z"),
        ["ring"] = Shape.WithHoles("M9 2h6l1.5 3-2 2.8a7.2 7.2 0 1 1-5 0L7.5 5zM12 10a4.6 4.6 0 1 0 0 9.2A4.6 4.6 0 0 0 12 10z"),
        ["boots"] = Shape.WithHoles("M6 2.5h7V13c3 1 7.5 1.5 8 5.5v3H6z"),
        ["potion"] = Shape.WithHoles("M9 2h6v2.5h-1V9c3.5 1.5 5.5 4 5.5 7 0 3.5-2.5 5.5-7.5 5.5S4.5 19.5 4.5 16c0-3 2-5.5 5.5-7V4.5H9zM7 15.5c2-1.5 3.5 1 5.5.5s2.5-1.3 4.3-.8C16 13 14.5 11.7 12 11c-2.7.7-4.5 2.2-5 4.5z"),
    };

    /// <summary>
    /// A view of the dictionary's keys, not a copy, so each name it gives can be passed to Get. A
    /// Dictionary promises no order, so sort the names where their order matters.
    /// </summary>
    public static IEnumerable<string> Names => _shapes.Keys;

    /// <summary>
    /// Throws KeyNotFoundException for an unknown name and ArgumentNullException for null, so a
    /// misspelt icon stops the run instead of leaving a blank picture. Case counts: "star" is
    /// found, "Star" is not. Effects asks for knight, bone, orc and music while its class is set
    /// up, and for star when its All is read; renaming one of these here breaks it at those
    /// moments, not when compiling.
    /// </summary>
    public static Shape Get(string name) => _shapes[name];
}
