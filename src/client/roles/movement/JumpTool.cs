using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Knows how high a role jumps over which distance.</summary>
public sealed class JumpTool
{
    private static readonly Singleton<JumpTool> _instance = new(() => new JumpTool());

    // The longest first.
    private List<JumpValueData>? _jumpList;

    public static JumpTool instance => _instance.Value;

    /// <summary>Reads the jump table, once.</summary>
    public void Init()
    {
        if (_jumpList != null) return;

        _jumpList = [.. ConfTable.read("JumpDataConfig", (id, row) => new JumpValueData(
            id, SystemTools.toFloat(row, "distance"), SystemTools.toFloat(row, "verticalSpeed"), SystemTools.toFloat(row, "horizontalSpeed")))
            .OrderByDescending(row => row.distance)];
        if (_jumpList.Count == 0) Log.Error("JumpDataConfig: no row, so all jumps are flat");
    }

    /// <summary>The row of the longest distance that is covered; for less than all of them the shortest.</summary>
    public JumpValueData GetJumpPower(float distance)
    {
        Init();
        return _jumpList!.Find(row => row.distance <= distance) ?? _jumpList.LastOrDefault() ?? new JumpValueData(0, 0, 0, 0);
    }
}

/// <summary>A row of the table "JumpDataConfig".</summary>
/// <param name="verticalSpeed">How high the jump goes.</param>
public sealed record JumpValueData(int id, float distance, float verticalSpeed, float horizontalSpeed);
