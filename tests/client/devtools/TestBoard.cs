/*
 * Sets up a headless game with one board on a canvas and lets tests click its cells, play frames
 * and announce errors. The constructor wires the board before adding it to the scene, and the
 * indexer then finds cells by column and row for Click and for assertions.
 */
using System.Numerics;
using Orveline.Client.DevTools;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.DevTools;

/// <summary>A test board without a window, with a hand that clicks its cells.</summary>
internal sealed class TestBoard<TGrid> : IDisposable where TGrid : TestGrid, new()
{
    private readonly HeadlessGame _game = new();
    private readonly SceneObject _canvas = new("canvas", isRect: true);

    public TestBoard(Func<BoardTest<TGrid>> create)
    {
        ClientGame.WriteConfig();
        // The board does the shell's part itself.
        SceneObject.Find("Frame")!.DestroyNow();
        _canvas.Add<Canvas>();
        var board = Board = create();
        board._container = new SceneObject("cells", _canvas, isRect: true);
        // A width of 400 with cells of 50 gives eight columns.
        board._container.Rect.SizeDelta = new Vector2(400);
        board._container.Add(new GridLayoutGroup { CellSize = new Vector2(50) });
        board.gridBase = new SceneObject("cell", _canvas, isRect: true);
        board.gridBase.Add<Image>();
        board.gridBase.Add<TGrid>();
        // The container and the template cell must be set before this, and the two frames after it
        // let the board fill _grids.
        _canvas.Add(board);
        _game.Play(2);
    }

    public BoardTest<TGrid> Board { get; }

    public TGrid this[int column, int row] => Board._grids[BoardCells.cellAt(column, row)];

    public void Click(int column, int row, Key with = Key.None)
    {
        // The key is released before the frame is played, so a cell sees it only during the click
        // itself.
        FakeInput.Hold(with);
        FakeInput.Click(this[column, row].Object);
        FakeInput.Release(with);
        _game.Play();
    }

    public void Play(int frames, float secondsEach) => _game.Play(frames, secondsEach);

    public void ExpectError(string text) => _game.ExpectError(text);

    public void Dispose() => _game.Dispose();
}
