using System.Text.Json;
using Orveline.Engine;

namespace Orveline.Client.DevTools;

/// <summary>A board whose marks a test server is asked about. With Ctrl a click marks the own cell, else a target.</summary>
public abstract class ServerBoardTest<TGrid> : BoardTest<TGrid> where TGrid : MarkedGrid
{
    private static readonly JsonSerializerOptions _strict = new() { RespectRequiredConstructorParameters = true, RespectNullableAnnotations = true };

    /// <summary>The server's address with the path of this question.</summary>
    public string url { get; set; } = "";

    public SceneObject? startButton { get; set; }

    public SceneObject? cleanButton { get; set; }

    /// <summary>None before one is marked.</summary>
    public TGrid? selfGrid { get; protected set; }

    /// <summary>The cell that the server has picked.</summary>
    public TGrid? hurtGrid { get; protected set; }

    public TGrid? getGridByIndex(uint id) => _grids.Find(grid => grid.id == id);

    public virtual void onClean(SceneObject button)
    {
        foreach (var grid in _grids) grid.reset();
        (selfGrid, hurtGrid) = (null, null);
    }

    public abstract void onStart(SceneObject button);

    protected abstract void onSelfClick(TGrid grid);

    protected abstract void onTargetClick(TGrid grid);

    protected abstract void setResponData(string text);

    protected virtual bool isFine(string errorCode) => errorCode == "0";

    protected override void onClick(SceneObject cell)
    {
        var grid = cell.Get<TGrid>()!;
        if (isCtrl) onSelfClick(grid);
        else onTargetClick(grid);
    }

    protected override void place(TGrid grid, int column, int row)
    {
        grid.id = (uint)BoardCells.cellAt(column, row) + 1;
        grid.setPosition(column, row);
    }

    protected override void OnStart()
    {
        base.OnStart();
        UIEventListener.Get(startButton)!.onClick = onStart;
        UIEventListener.Get(cleanButton)!.onClick = onClean;
    }

    /// <summary>Sends the question and shows the answer. What goes wrong is logged, and the marks stay.</summary>
    protected void ask(Dictionary<string, string> fields)
    {
        try
        {
            var reply = JsonSerializer.Deserialize<Result>(Post(fields), _strict) ?? throw new JsonException("an object expected");
            if (isFine(reply.errorCode)) setResponData(reply.result);
            else Log.Error(reply.errorCode);
        }
        catch (Exception error) when (error is HttpRequestException or JsonException or FormatException or OverflowException)
        {
            Log.Error($"{url}: {error.Message}");
        }
    }

    private string Post(Dictionary<string, string> fields) => HttpRequest.instance.Post(url, fields);

    /// <summary>What the server answers.</summary>
    /// <param name="errorCode">"0" when all went well</param>
    /// <param name="result">numbers of cells</param>
    public sealed record Result(string errorCode, string result);
}
