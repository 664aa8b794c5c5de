using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>
/// A board of 8 by 8 cells to click on, made from one that its scene holds. There is no shell in these scenes: the board itself
/// keeps the bus and its timers going.
/// </summary>
public abstract class BoardTest<TGrid> : Component where TGrid : TestGrid
{
    /// <summary>Where the cells go.</summary>
    public SceneObject? _container { get; set; }

    /// <summary>The first cell, which the others are copied from.</summary>
    public SceneObject? gridBase { get; set; }

    /// <summary>Row by row.</summary>
    public List<TGrid> _grids { get; } = [];

    /// <summary>Whether the left key of this name is held.</summary>
    public static bool isCtrl => Input.IsDown(Key.LeftControl);

    public static bool isAlt => Input.IsDown(Key.LeftAlt);

    protected abstract void onClick(SceneObject cell);

    protected abstract void place(TGrid grid, int column, int row);

    protected override void OnStart()
    {
        for (var row = 1; row <= BoardCells.columns; row++)
        {
            for (var column = 1; column <= BoardCells.columns; column++)
            {
                var grid = gridBase!.Copy(_container).Get<TGrid>()!;
                _grids.Add(grid);
                place(grid, column, row);
                UIEventListener.Get(grid.Object)!.onClick = onClick;
            }
        }

        gridBase!.SetActive(false);
        Timmer.instance.start();
    }

    protected override void OnFrame(float seconds) => GameFacade.instance.update();

    protected override void OnDestroyed() => Timmer.instance.stop();
}
