using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client.Robot;

/// <summary>
/// The fight that this client decides itself, in place of the server: it takes its tables from the scripts,
/// its time from the frame, and tells the match what happens over the game's event bus.
/// </summary>
public sealed class RobotMain
{
    private static readonly Singleton<RobotMain> _instance = new();

    /// <summary>The current one; none outside the tutorial.</summary>
    public static RobotMain? instance => _instance.Current;

    public RobotDataManager? dataManager { get; private set; }

    public RobotFightManager? fightManager { get; private set; }

    public RobotScene? scene => fightManager?.scene;

    /// <summary>Loads the tables and makes this the current one, with an empty board.</summary>
    public void initData()
    {
        instance?.stop();
        dataManager = new RobotDataManager(CsCallLua.getConfData, XmlManager.instance.getXmlDocument);
        fightManager = new RobotFightManager(dataManager, Facade.instance, seed: Chance.Range(1, int.MaxValue));
        fightManager.addEvents();
        Facade.instance.listen(CoreEventType.ENERT_FRAME, update);
        _instance.Current = this;
    }

    public void stop()
    {
        Facade.instance.unlisten(CoreEventType.ENERT_FRAME, update);
        fightManager?.removeEvents();
        fightManager = null;
        dataManager = null;
        if (instance == this) _instance.Current = null;
    }

    private void update()
    {
        fightManager?.update(Time.FrameSeconds);
    }
}
