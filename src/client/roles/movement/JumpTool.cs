using Orveline.Client.Framework;

namespace Orveline.Client;

/// <summary>Knows how fast a role jumps over which distance.</summary>
public class JumpTool
{
    private static readonly Singleton<JumpTool> _instance = new(() => new JumpTool());

    public static JumpTool instance => _instance.Value;

    /// <summary>Reads the jump table, once.</summary>
    public void Init()
    {
    }
}
