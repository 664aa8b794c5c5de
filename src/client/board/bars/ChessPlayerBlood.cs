/*
 * Holds one BloodBindler, borrowed from the manager when made and given back in recovery. Without
 * one, because none could be made or it was returned, calls do nothing.
 */
namespace Orveline.Client;

/// <summary>The bar over a player's avatar.</summary>
public sealed class ChessPlayerBlood : IBlood
{
    private readonly BloodManager _manager;
    private readonly ChessPlayer _chessPlayer;
    private BloodBindler? _bindler;

    public ChessPlayerBlood(ChessPlayer chessPlayer, BloodManager manager)
    {
        (_chessPlayer, _manager) = (chessPlayer, manager);
        _bindler = manager.getBloodObj(BloodType.ChessPlayer);
        show();
    }

    public void show()
    {
        if (_bindler == null) return;
        // The target comes first: it moves the bar over the head before it is seen.
        _bindler.setTarget(_chessPlayer);
        _bindler.Object.SetActive(true);
        _bindler.updateLevel();
        _bindler.updateBloodValue();
    }

    public void hide() => _bindler?.Object.SetActive(false);

    public bool activeSelf() => _bindler?.activeSelf() == true;

    public void updateHpMp() => _bindler?.updateBloodValue();

    public void updateLevel() => _bindler?.updateLevel();

    public void recovery()
    {
        _manager.addBloodObj(_bindler);
        // Forgotten, so a second recovery can't queue the same bar twice.
        _bindler = null;
    }
}
