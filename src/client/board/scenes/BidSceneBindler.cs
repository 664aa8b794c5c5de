using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The places of the bid stage: of the merchant, and of the heroes on offer. All look at the player.</summary>
public sealed class BidSceneBindler : Component
{
    private const float TurnSeconds = 0.3f;

    private static readonly Vector3 _facingPlayer = new(0, -180, 0);

    public Transform? shangrenPos { get; set; }

    /// <summary>Their numbers count from 0.</summary>
    public GridBindler[] rolesPos { get; set; } = [];

    public GridBindler? getGridByIndex(int index)
    {
        if (index >= 0 && index < rolesPos.Length) return Array.Find(rolesPos, cell => cell.index == index);

        Log.Error($"[抢购场景] 不存在index为：{index}的格子");
        return null;
    }

    public GridBindler? getGridByRoleId(uint roleId) => Array.Find(rolesPos, cell => cell.roleId == roleId);

    protected override void OnEnabled()
    {
        foreach (var place in rolesPos.Select(cell => cell.Transform).Prepend(shangrenPos))
        {
            if (place.Exists()) Tweens.Rotate(place, _facingPlayer, TurnSeconds);
        }
    }
}

/// <summary>The merchant: makes an entrance, and then sits there.</summary>
public sealed class ShangrenBindle : Component
{
    private static readonly uint[] _entrance = [EEffectId.MERCHANT_LIGHT, EEffectId.MERCHANT_KNOCKS];

    private readonly RoleAction _action = new();

    public void PlayRen()
    {
        EffectManager.instance.play(_entrance, Transform, null, null);
        PlayAnim("skill_1");
    }

    public void PlayAnim(string pAnimName)
    {
        _action.setAnimatorPlayer(Object.GetInChildren<ClipPlayer>(includesInactive: true));
        _action.startAction(pAnimName, loop: false, _ => _action.idle());
    }
}
