using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Will know how fast a role jumps over which distance.</summary>
public class JumpTool
{
    private static readonly Singleton<JumpTool> _instance = new(() => new JumpTool());

    public static JumpTool instance => _instance.Value;

    /// <summary>Will read the jump table, once.</summary>
    public void Init()
    {
    }
}
