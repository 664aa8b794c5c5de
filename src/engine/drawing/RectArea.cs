/*
 * Holds rectangles and borders as immutable values, compared field by field; negative sizes are
 * accepted.
 */
namespace Orveline.Engine;

public readonly record struct RectArea(float X, float Y, float Width, float Height);

public readonly record struct RectBorder(float Left, float Top, float Right, float Bottom);
