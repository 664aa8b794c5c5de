using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Lets a hero follow the pointer, a little above the board.</summary>
public class OperationMoveRole
{
    private const string Outline = "39,222,222,255";
    private const float OutlineWidth = 0.1f;
    private const float Height = 0.25f;

    /// <summary>Half the size of the place where heroes are sold, as the interface's camera measures.</summary>
    private const float ShopSize = 2;

    private const float ReachSeconds = 0.08f;

    private Vector3? _shopScreenPosition;

    // From the pointer to where the hero was taken: it comes into the hand, and doesn't jump there.
    private Vector3 _reach;
    private float _seconds;

    public bool isDragging { get; protected set; }

    /// <summary>The hero is over the place where it would be sold.</summary>
    public bool isSell { get; private set; }

    /// <summary>The place under the pointer.</summary>
    public Vector3 place { get; private set; }

    /// <summary>Without such a place nothing can be sold there.</summary>
    public void setShopScreenPosition()
    {
        if (CsCallLua.getShopIconPosition() is { } place)
            _shopScreenPosition = new Vector3(SystemTools.toFloat(place, "posX"), SystemTools.toFloat(place, "posY"), SystemTools.toFloat(place, "posZ"));
    }

    /// <summary>A touched hero rises at once, whatever the player will do with it.</summary>
    public void lift(Role role)
    {
        if (role.transform is not { } model) return;
        model.Position = model.Position with { Y = Height };
        role.showEquipSelectSelfEffect(Outline, OutlineWidth);
    }

    /// <summary>The hero's model where it is now; none when the pointer is beside the ground.</summary>
    public virtual Transform? dragRoleMove(RayHit[] hits, Role role, FightScene? scene)
    {
        var ground = hits.FirstOrDefault(hit => hit.Object.Name.StartsWith("Plane") || hit.Object.Name.StartsWith("MovePlane"));
        if (ground.Collider == null || role.transform is not { } model) return null;

        place = new Vector3(ground.Point.X, Height, ground.Point.Z + Height);
        if (!isDragging)
        {
            (_reach, _seconds) = (model.Position - place, 0);
            begin(role, scene);
        }

        _seconds += Time.FrameSeconds;
        model.Position = place + _reach * MathF.Max(0, 1 - _seconds / ReachSeconds);
        isSell = isOverShop(place);
        return model;
    }

    public virtual void disEnble()
    {
        if (isDragging) Facade.instance.dispatch(FightEvent.CS_2_LUA_SHOW_EFFECT, null, toLua: true);
        (isDragging, isSell) = (false, false);
    }

    private void begin(Role role, FightScene? scene)
    {
        isDragging = true;
        scene?.bindler?.restGrid(role.serverId);
        role.showEquipSelectSelfEffect(Outline, OutlineWidth);
        role.removeEffectBy([EEffectId.RECOMMENDED_MARK, EEffectId.TOO_MANY_MARK]);
        Facade.instance.dispatch(FightEvent.CS_2_LUA_SHOW_EFFECT, role, toLua: true);
        Facade.instance.dispatch(RoleEventType.ON_ROLE_DRAG_TRANSFORM, role.Bindler, toLua: true);
    }

    private bool isOverShop(Vector3 place)
    {
        if (_shopScreenPosition is not { } shop || BindlerCommon.instance.toInterface(place) is not { } shown) return false;
        return MathF.Abs(shown.X - shop.X) < ShopSize && MathF.Abs(shown.Y - shop.Y) < ShopSize;
    }
}
