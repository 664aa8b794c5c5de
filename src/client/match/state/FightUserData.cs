using System.Numerics;
using Orveline.Engine;
using Wire = Protobuf;

namespace Orveline.Client;

/// <summary>The server's numbers for a player's values in a match.</summary>
[ScriptVisible]
public enum EUserProperty
{
    NONE = 0,
    HP = 1,
    LEVEL = 2,

    /// <summary>How many heroes may stand on the board.</summary>
    POPULATION = 3,

    EXP = 4,

    /// <summary>What is spent in a match.</summary>
    CRYSTAL = 5,

    GOLD = 6,
    TAKEGOLD = 7,
}

/// <summary>What an avatar can do. Its row in the table names one clip or more for each.</summary>
[ScriptVisible]
public enum EPlayerActionType
{
    run = 0,
    attack = 1,
    hitAction = 2,
    idleAction = 3,
    tauntAction = 4,
    commandFrontAction = 5,
    commandAction = 6,
    commandEndAction = 7,
    winAction = 8,
    loseAction = 9,
    deathAction = 10,
}

/// <summary>One player of the match: who it is, the values of the round, and where the avatar stands.</summary>
[ScriptVisible]
public sealed class FightUserData
{
    /// <summary>State of a player who is out.</summary>
    public const uint WeekOut = 4;

    private const string DefaultLowModel = "QS_SS_low";

    private readonly Dictionary<EPlayerActionType, string[]> _actionMap = [];
    private readonly Dictionary<EUserProperty, uint> _attrDic = [];

    public FightUserData(Wire.BattlePlayerBasicProp message)
    {
        SetFightUserData(message);
        initConfig();
    }

    // ---- Who it is ----

    public string uid { get; private set; } = "";

    public string name { get; private set; } = "";

    public string headIcon { get; private set; } = "";

    public uint headIconBorder { get; private set; }

    public bool sex { get; private set; } = true;

    /// <summary>Decides between players of equal health.</summary>
    public uint order { get; private set; }

    public uint flagIcon { get; private set; }

    public uint danExp { get; private set; }

    public uint smallDanLevel { get; private set; }

    public bool isQiSheng { get; private set; }

    /// <summary>Fights won in a row.</summary>
    public uint contineWin { get; private set; }

    /// <summary>Fights won in a row when the round began; below 0 those that were lost.</summary>
    public int streak { get; set; }

    // ---- Pictures and texts, from the tables ----

    public string headIconSprite { get; private set; } = "";

    public string headBorderSprite { get; private set; } = "";

    public string danBorderSprite { get; private set; } = "";

    public string danLevel { get; private set; } = "";

    public string danIcon { get; private set; } = "";

    public string nationSprite { get; private set; } = "";

    // ---- Board and avatar ----

    /// <summary>Names the player's board.</summary>
    public uint boardId { get; private set; }

    /// <summary>Resource id of the board's look.</summary>
    public string boardResId { get; private set; } = "";

    public uint chessConfigId { get; private set; }

    /// <summary>The avatar's row.</summary>
    public uint chessplayerResId { get; private set; }

    public string chessplayerModel { get; private set; } = "QS_SS_hd";

    public string lowChessplayerModel { get; private set; } = DefaultLowModel;

    public int modelStar { get; private set; } = 1;

    /// <summary>Units a second when the player sends the avatar.</summary>
    public uint moveSpeed => 6;

    /// <summary>Units a second when the match sends it.</summary>
    public uint autoSpeed => 13;

    /// <summary>Where the player left the avatar, seen from the player's own side.</summary>
    public Vector3 postion { get; private set; }

    public Quaternion rotation { get; private set; } = Quaternion.Identity;

    /// <summary>Where it stands on the board that is being watched.</summary>
    public Vector3 showPosition { get; private set; }

    public Quaternion showRotation { get; private set; } = Quaternion.Identity;

    /// <summary>The avatar takes orders now.</summary>
    public bool isCanControl { get; set; }

    public bool isMoving { get; set; }

    public uint isMirror { get; private set; }

    /// <summary><see cref="WeekOut"/> for a player who is out.</summary>
    public uint state { get; set; }

    // ---- The values of the round ----

    public uint maxHp { get; private set; }

    public uint hp => valueOf(EUserProperty.HP);

    public uint level => valueOf(EUserProperty.LEVEL);

    public uint population => valueOf(EUserProperty.POPULATION);

    public uint exp => valueOf(EUserProperty.EXP);

    public uint crystal => valueOf(EUserProperty.CRYSTAL);

    public uint gold => valueOf(EUserProperty.GOLD);

    public uint takeGold => valueOf(EUserProperty.TAKEGOLD);

    /// <summary>Takes what the server says of the player.</summary>
    public void SetFightUserData(Wire.BattlePlayerBasicProp message)
    {
        _attrDic[EUserProperty.HP] = message.Hp;
        _attrDic[EUserProperty.LEVEL] = message.Level;
        _attrDic[EUserProperty.POPULATION] = message.Population;
        _attrDic[EUserProperty.CRYSTAL] = message.Crystal;
        _attrDic[EUserProperty.EXP] = 0;
        _attrDic[EUserProperty.GOLD] = message.Gold;
        _attrDic[EUserProperty.TAKEGOLD] = message.TakeGold;
        isMirror = 0;
        maxHp = message.InitHp;
        uid = message.Uid;
        headIcon = message.Icon;
        headIconBorder = message.HeadFrame;
        boardId = message.BoardID;
        name = message.Name != "" ? message.Name : CsCallLua.getTipsText("newPlayer") ?? "";
        boardResId = CsCallLua.GetSkinConfBattle(message.BoardResID);
        order = message.Order;
        chessConfigId = message.PlayerData?.ConfID ?? chessConfigId;
        chessplayerResId = message.PlayerData?.ResId ?? chessplayerResId;
        sex = message.Sex;
        smallDanLevel = message.SmallDanLevel;
        flagIcon = message.FlagIcon;
        danExp = message.DanExp;
        isQiSheng = message.IsQiSheng;
        contineWin = message.ContineWin;
        streak = (int)message.ContineWin;
    }

    /// <summary>The name of one clip for an action, by chance among those the avatar has; "" for none.</summary>
    public string GetRandomAnim(EPlayerActionType type) =>
        _actionMap.GetValueOrDefault(type) is { Length: > 0 } names ? names[Random.Shared.Next(names.Length)] : "";

    /// <param name="key">An <see cref="EUserProperty"/>; others change nothing.</param>
    public void UpdateProperty(uint key, uint value)
    {
        if (_attrDic.ContainsKey((EUserProperty)key)) _attrDic[(EUserProperty)key] = value;
    }

    public void SetPostion(Vector3 position)
    {
        postion = position;
    }

    public void SetRotation(Quaternion rotation)
    {
        this.rotation = rotation;
    }

    public void SetShowPostion(Vector3 position)
    {
        showPosition = position;
    }

    public void SetShowRotation(Quaternion rotation)
    {
        showRotation = rotation;
    }

    public void Clear()
    {
        (maxHp, headIconBorder, boardId, order, chessConfigId, chessplayerResId, smallDanLevel, flagIcon) = (0, 0, 0, 0, 0, 0, 0, 0);
        (uid, name, headIcon, boardResId) = ("", "", "", "");
        sex = true;
        _attrDic.Clear();
    }

    private uint valueOf(EUserProperty property) => _attrDic.GetValueOrDefault(property);

    private void initConfig()
    {
        if (CsCallLua.GetLevelByExp(danExp) is [var border, var rank, var icon, ..])
            (danBorderSprite, danLevel, danIcon) = (border?.ToString() ?? "", rank?.ToString() ?? "", icon?.ToString() ?? "");
        headIconSprite = CsCallLua.GetHeadIconById(headIcon);
        headBorderSprite = CsCallLua.GetHeadFrameIconById(headIconBorder);
        nationSprite = CsCallLua.GetNationSpriteById(flagIcon);

        // Without a row the avatar is the usual one, and stands still.
        if (CsCallLua.GetPlayerConfById(chessplayerResId) is not { } row) return;

        chessplayerModel = SystemTools.toString(row, "model");
        if (chessplayerModel.Split('_') is [var first, var second, _, ..]) lowChessplayerModel = $"{first}_{second}_low";
        modelStar = SystemTools.toInt(row, "star");
        foreach (var type in Enum.GetValues<EPlayerActionType>())
            _actionMap[type] = SystemTools.toStringArray(row, keyOf(type)) ?? [];
    }

    private static string keyOf(EPlayerActionType type) => type switch
    {
        EPlayerActionType.run => "runAction",
        EPlayerActionType.attack => "attackAction",
        _ => type.ToString(),
    };
}
