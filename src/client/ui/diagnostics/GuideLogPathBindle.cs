using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Writes the path of its node into the log: for steps of the tutorial that point at it; no template of the game uses
/// it.
/// </summary>
public class GuideLogPathBindle : Component
{
    public void LogPath() => Log.Info("节点路径：" + Object.Path);
}
