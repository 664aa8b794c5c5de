using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Knows which parts of the interface exclude each other, and which it has hidden for that.</summary>
public sealed class MutextController
{
    private static readonly Singleton<MutextController> _instance = new(() => new MutextController());

    private readonly Dictionary<(int, int), int> _uiMaps = [];

    // What is seen: the first node of each id.
    private readonly Dictionary<int, SceneObject> _enableUIs = [];

    // What is hidden here, and the id that it made room for.
    private readonly Dictionary<SceneObject, int> _hidden = [];

    private MutextController()
    {
        // A template may be looked at without the scripts, as tools do.
        if (CsCallLua.host == null) return;

        var rows = CsCallLua.getConfData("HuCConf")?.Select(row => SystemTools.toIntArray((LuaTable)row.Value!, null) ?? []).ToList() ?? [];
        foreach (var row in rows)
        {
            if (row.Length != rows.Count)
            {
                Log.Error("互斥表配置表格式不正确");
                return;
            }

            // The first row and the first column are the ids.
            for (var column = 1; column < row.Length; column++) _uiMaps[(row[0], rows[0][column])] = row[column];
        }
    }

    public static MutextController instance => _instance.Value;

    /// <summary>A node is seen now.</summary>
    public void registerUIID(int uiId, SceneObject objectItem)
    {
        _hidden.Remove(objectItem);
        // Copies here and below: hiding and showing come back to these methods.
        foreach (var (id, node) in _enableUIs.ToArray())
        {
            if (node == objectItem || !exclude(uiId, id)) continue;

            _enableUIs.Remove(id);
            if (!node.Exists()) continue;
            _hidden[node] = uiId;
            node.SetActive(false);
        }

        _enableUIs.TryAdd(uiId, objectItem);
    }

    /// <summary>A node isn't seen any more.</summary>
    public void unRegisterUIID(int uiId, SceneObject objectItem)
    {
        // Hidden from here, and not closed.
        if (_hidden.ContainsKey(objectItem)) return;

        if (_enableUIs.GetValueOrDefault(uiId) == objectItem) _enableUIs.Remove(uiId);
        foreach (var (node, reason) in _hidden.ToArray())
        {
            if (reason != uiId) continue;
            _hidden.Remove(node);
            if (node.Exists()) node.SetActive(true);
        }
    }

    private bool exclude(int a, int b) => _uiMaps.GetValueOrDefault((a, b)) == 1 || _uiMaps.GetValueOrDefault((b, a)) == 1;
}
