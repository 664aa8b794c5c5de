using System.Globalization;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Content.Tests.Match;

/// <summary>
/// All that a player can see of a match at one moment, line by line: what stands on the board, its health bars, and what the
/// panels say. Two clients that know the same show the same.
/// </summary>
internal static class MatchPicture
{
    // They count the time, which goes on while one client waits for the other; or tell what has just happened, and go by themselves.
    private static readonly string[] _passing = ["timeDown", "seconds", "ring", "FightEndPanel(Clone)", "Toast(Clone)", "FirstHint(Clone)", "flying"];

    public static string[] Take() =>
    [
        $"rage {GameFacade.instance.retrieve<FightProxy>().dataManager.isRage}", .. Scenery(), .. Players(), .. Boards(), .. Heroes().Order(StringComparer.Ordinal), .. Avatars(), .. new[] { "Normal", "Tips" }.SelectMany(layer => Panels(SceneObject.Find("Canvas/" + layer)!)),
    ];

    private static FightUserDataManager Users => GameFacade.instance.retrieve<FightProxy>().fightUserAgency.fightUserDataManager;

    private static CopyMediator Copy => GameFacade.instance.retrieve<CopyMediator>();

    private static IEnumerable<string> Scenery() =>
        from place in Scenes.Roots
        where place.IsActive && place.GetAllInChildren<ModelRenderer>().Any(part => part.IsScenery)
        select $"scenery {place.Name}";

    private static IEnumerable<string> Players() => Users.GetUserListData().Select(user =>
        $"player {user.name}: health {user.hp}, level {user.level}, {user.exp} experience, {user.crystal} gold");

    /// <summary>Where heroes are at home, also while they fight elsewhere.</summary>
    private static IEnumerable<string> Boards() =>
        from user in Users.GetUserListData()
        from hero in LuaCallCS.GetCopyUserData(user.uid)!.getMyRoleDatas().OrderBy(hero => hero.serverId)
        select $"hero of {user.name}: {NameOf(hero)}, health {hero.hp}/{hero.maxHp}, attack {hero.attack}, cell {(hero.isDeath ? "-" : hero.initGridIndex)}, wears {string.Join(' ', hero.equipIds.Order())}";

    private static string NameOf(RoleData hero) => $"{hero.serverId} ({hero.configId}, {hero.level} stars)";

    private static IEnumerable<string> Heroes() => Copy.sceneCtrl?.currentScene is not { } scene ? [] :
        from role in scene.roles
        where role.gameObject is { IsActive: true }
        let place = role.position
        select $"seen {NameOf(role.roleData!)} at {place.X:0.0} {place.Z:0.0}, effects {string.Join(' ', LastingOn(role).Order())}, "
            + $"{LookOf(role)}, {BarOf(role)}";

    /// <summary>Without the shots, which may still be on their way.</summary>
    private static IEnumerable<uint> LastingOn(Role role) =>
        role.effects.Where(effect => effect.effectData?.selfMoveData == null).Select(effect => effect.id);

    /// <summary>Only what a buff does to it: a model keeps the plain look with which its last hero left it.</summary>
    private static string LookOf(Role role) =>
        role.gameObject!.GetInChildren<SkinnedRenderer>()!.SharedMaterials[0].Shader.Name is var look && look.StartsWith("Custom/Effects", StringComparison.Ordinal) ? look : "plain";

    private static string BarOf(Role role)
    {
        if (LuaCallCS.GetRoleBlood(role.serverId)?.gameObject is not { IsActive: true } node) return "no bar";

        var bar = node.Get<BloodBindler>()!;
        var equipment = bar.equipRoot?.Children.Count(icon => icon.IsActive);
        return $"bar {bar.bar?.IsActive} {Fill(bar.bloodImg)} {Fill(bar.magicImg)} {Fill(bar.magicShield)} {Fill(bar.bloodShield)} {bar.bloodImg?.Sprite?.Name} {equipment}";
    }

    private static string Fill(Image? image) => (image?.FillAmount ?? 0).ToString("0.00", CultureInfo.InvariantCulture);

    private static IEnumerable<string> Avatars() =>
        from user in Users.GetUserListData()
        let avatar = AvatarOf(user.uid)
        where avatar is { activeSelf: true }
        select $"avatar of {user.name} at {avatar.position.X:0} {avatar.position.Z:0}";

    private static ChessPlayer? AvatarOf(string uid) => GameFacade.instance.ask(FightEventType.GET_CHESS_PLAYER_BY_UID, uid) as ChessPlayer;

    private static IEnumerable<string> Panels(SceneObject node)
    {
        if (!node.IsActive || _passing.Contains(node.Name)) return [];
        // Its digits roll.
        if (node.Get<TextAnim>() is { } number) return [$"{node.Path}: {number.number}"];

        string[] own =
        [
            .. node.GetAll<Text>().Select(text => text.Content),
            .. node.GetAll<Image>().Where(image => image.Enabled).Select(image => $"{image.Sprite?.Name} {Fill(image)} {image.Colour}"),
            .. node.GetAll<Slider>().Select(slider => slider.Value.ToString("0.00", CultureInfo.InvariantCulture)),
        ];
        return [.. own.Select(line => $"{node.Path}: {line}"), .. node.Transform.Children.SelectMany(Panels)];
    }
}
