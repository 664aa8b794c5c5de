/*
 * Lays the children out row by row in equal cells and aligns the block of used cells inside the
 * padding. The preferred size and the placing both rest on ColumnCount and SpanOf, so that they
 * agree. With Columns at 0 the number of rows follows from the present width, which must be
 * settled before the height.
 */
using System.Numerics;

namespace Orveline.Engine.UI;

/// <summary>Places the children in rows of equal cells, from the top left.</summary>
public sealed class GridLayoutGroup : LayoutGroup
{
    private Vector2 _cellSize = new(100);
    private Vector2 _spacing;
    private int _columns;

    public Vector2 CellSize { get => _cellSize; set => Set(ref _cellSize, value); }

    public Vector2 Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>Cells in a row; 0 takes as many as fit.</summary>
    public int Columns { get => _columns; set => Set(ref _columns, value); }

    public override Vector2 PreferredSize
    {
        get
        {
            var count = FindChildren().Count;
            var columns = Math.Min(count, ColumnCount);
            // Rounds up, so that a last row that isn't full counts: 7 children in 3 columns give
            // (7 + 2) / 3 = 3.
            var rows = (count + ColumnCount - 1) / ColumnCount;
            return PaddingSize + SpanOf(columns, rows);
        }
    }

    private int ColumnCount
    {
        get
        {
            if (_columns > 0) return _columns;
            var room = Rect.Width - PaddingSize.X + _spacing.X;
            // The room holds one gap too many, as n cells have n - 1: width 320, cells of 100 and
            // gaps of 10 give 330 / 110 = 3. Never below 1, because callers divide by it.
            return Math.Max(1, (int)((room + 0.01f) / Math.Max(1, _cellSize.X + _spacing.X)));
        }
    }

    protected override void Arrange(bool isHorizontal)
    {
        var children = FindChildren();
        var columns = ColumnCount;
        var left = Rect.Size - PaddingSize - SpanOf(Math.Min(children.Count, columns), (children.Count + columns - 1) / columns);
        // Places count from the top but Alignment.Y counts upwards: at 1 nothing is left free
        // above.
        var start = isHorizontal ? Padding.Left + left.X * Alignment.X : Padding.Top + left.Y * (1 - Alignment.Y);
        for (var i = 0; i < children.Count; i++)
        {
            if (isHorizontal) Place(children[i], true, start + i % columns * (_cellSize.X + _spacing.X), _cellSize.X);
            else Place(children[i], false, start + i / columns * (_cellSize.Y + _spacing.Y), _cellSize.Y);
        }
    }

    private Vector2 SpanOf(int columns, int rows) =>
        new Vector2(columns, rows) * (_cellSize + _spacing) - new Vector2(columns > 0 ? _spacing.X : 0, rows > 0 ? _spacing.Y : 0);
}
