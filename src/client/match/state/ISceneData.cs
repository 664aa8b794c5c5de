namespace Orveline.Client;

/// <summary>A board as it is shown: a player's own between the fights, that of two players during one.</summary>
public interface ISceneData
{
    /// <summary>Those on the board.</summary>
    List<RoleData> getFightRoleDatas();

    /// <summary>Those on the bench; none when neither player of the board is the one being watched.</summary>
    List<RoleData>? getWaitRoleDatas();

    /// <summary>Resource id of the board's look.</summary>
    string getMapsResId();

    uint sceneId { get; }

    /// <summary>Of the player whose board it is.</summary>
    CopyUserData getMainUserData();
}
