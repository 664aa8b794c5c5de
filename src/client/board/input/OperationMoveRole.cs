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
    private const uint RecommendedMark = 20000044;
    private const uint TooManyMark = 20000050;

    /// <summary>Half the size of the place where heroes are sold, as the interface's camera measures.</summary>
    private const float ShopSize = 2;

    private Vector3? _shopScreenPosition;

    public bool isDragging { get; protected set; }

    /// <summary>The hero is over the place where it would be sold.</summary>
    public bool isSell { get; private set; }

    /// <summary>Without such a place nothing can be sold there.</summary>
    public void setShopScreenPosition()
    {
        if (CsCallLua.getShopIconPosition() is { } place)
            _shopScreenPosition = new Vector3(SystemTools.toFloat(place, "posX"), SystemTools.toFloat(place, "posY"), SystemTools.toFloat(place, "posZ"));
    }

    /// <summary>The hero's model where it is now; none when the pointer is beside the ground.</summary>
    public virtual Transform? dragRoleMove(RayHit[] hits, Role role, FightScene? scene)
    {
        var ground = hits.FirstOrDefault(hit => hit.Object.Name.StartsWith("Plane") || hit.Object.Name.StartsWith("MovePlane"));
        if (ground.Collider == null || role.transform is not { } model) return null;

        if (!isDragging) begin(role, scene);
        model.Position = new Vector3(ground.Point.X, Height, ground.Point.Z + Height);
        isSell = isOverShop(model.Position);
        return model;
    }

    public virtual void disEnble()
    {
        if (isDragging) Facade.instance.dispatchEventWith(FightEvent.CS_2_LUA_SHOW_EFFECT, null, toLua: true);
        (isDragging, isSell) = (false, false);
    }

    private void begin(Role role, FightScene? scene)
    {
        isDragging = true;
        scene?.bindler?.restGrid(role.serverId);
        role.showEquipSelectSelfEffect(Outline, OutlineWidth);
        role.removeEffectBy([RecommendedMark, TooManyMark]);
        Facade.instance.dispatchEventWith(FightEvent.CS_2_LUA_SHOW_EFFECT, role, toLua: true);
        Facade.instance.dispatchEventWith(RoleEventType.ON_ROLE_DRAG_TRANSFORM, role.Bindler, toLua: true);
    }

    private bool isOverShop(Vector3 place)
    {
        if (_shopScreenPosition is not { } shop || BindlerCommon.instance.toInterface(place) is not { } shown) return false;
        return MathF.Abs(shown.X - shop.X) < ShopSize && MathF.Abs(shown.Y - shop.Y) < ShopSize;
    }
}
