using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Measures once in each run of the program how far away the game server is: one ping every ten seconds, and
/// the average of eighteen for the statistics.
/// </summary>
public sealed class PingMgr : Component
{
    private const float SecondsBetween = 10;
    private const int _sum = 18;

    private static readonly Singleton<PingMgr> _instance = new();

    // Static, because a restart of the game may replace the component.
    private static string _ip = "";
    private static int _curNum;
    private static int _sumTime;
    private static bool _isRun = true;

    private Task<int>? _ping;
    private float _time;

    static PingMgr() => Singletons.OnReset(FirstValues.Of(typeof(PingMgr)));

    /// <summary>Sits on the object "Launch"; none where there isn't one.</summary>
    public static PingMgr? instance => _instance.Current.OrNull() ?? (_instance.Current = SceneObject.Find("Launch")?.Add<PingMgr>());

    /// <summary>The measurement begins when there is an address.</summary>
    public void SetIp(string pIp)
    {
        Log.Info($"ping: {pIp}");
        _ip = pIp;
    }

    protected override void OnFrame(float seconds)
    {
        if (!_isRun || _ip == "") return;

        _time += seconds;
        if (_time >= SecondsBetween)
        {
            tick();
            _time = 0;
        }

        if (_ping is not { IsCompletedSuccessfully: true }) return;
        _curNum++;
        _sumTime += _ping.Result;
        _ping = null;
    }

    private void tick()
    {
        if (_curNum < _sum)
        {
            // One that is still on its way took too long: it doesn't count.
            _ping = Device.Current.Ping(_ip);
            return;
        }

        _isRun = false;
        GameFacade.instance.dispatch(SDKEvent.REQUEST_UPLOAD_STATISTICS_CS, new StatisticsPoint(Statistics.UpLoadType.Ping, _sumTime / _sum));
    }
}
