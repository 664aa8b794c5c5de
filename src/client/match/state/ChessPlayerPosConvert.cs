using System.Globalization;
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Where avatars may stand and walk. Each player sees the match from the own side: the own avatar at the lower left
/// of the board, the rival's at the upper right; the rival sees it the other way round. The server's positions are
/// thousandths.
/// </summary>
public sealed class ChessPlayerPosConvert
{
    private const float ServerUnit = 1000;
    private const float EdgeOfHome = 2;
    private const float Near = 1;

    private static readonly Singleton<ChessPlayerPosConvert> _instance = new(() => new ChessPlayerPosConvert());

    // Left and right, down and up: on the board.
    private const int forbidMoveArea_LeftX = -10;
    private const int forbidMoveArea_RightX = 10;
    private const int forbidMoveArea_DownZ = -10;
    private const int forbidMoveArea_UpZ = 10;

    private static readonly Vector3 masterBirthArea_LeftDown = new(-14.85f, 0, -16);
    private static readonly Vector3 masterBirthArea_RightUp = new(-10, 0, -10);
    private static readonly Vector3 leftDoneGridPos = new(-8.67f, 0, -8.53f);
    private static readonly Vector3 rightUpGridPos = new(8.7f, 0, 6.3f);

    private readonly Vector4[] _rushBuyData = readRushBuyData();

    private ChessPlayerPosConvert()
    {
    }

    public static ChessPlayerPosConvert instance => _instance.Value;

    /// <summary>The own place.</summary>
    public static Vector3 masterPos { get; } = new(-13.46f, 0, -10.98f);

    /// <summary>The rival's.</summary>
    public static Vector3 oppPos { get; } = new(13.06f, 0, 6.72f);

    /// <summary>Where all begin.</summary>
    public static Vector3 birthPos { get; } = Vector3.Zero;

    public static Quaternion birthRotate { get; } = facing(180);

    public static Quaternion homeRotate { get; } = facing(50);

    public static Quaternion enemyRotate { get; } = facing(230);

    public static Quaternion watchRotate { get; } = facing(90);

    // ---- Ways ----

    /// <summary>A walk seen from the own side: home or on to the board, never beside it.</summary>
    public static ConvertData getMoveInfo(Vector3 start, Vector3 target)
    {
        var isHome = isInBirthArea(target);
        var goal = target;
        if (!isHome)
        {
            goal.X = Math.Clamp(target.X, forbidMoveArea_LeftX, forbidMoveArea_RightX);
            goal.Z = Math.Clamp(target.Z, forbidMoveArea_DownZ, forbidMoveArea_UpZ);
        }
        else if (MathF.Abs(target.X - forbidMoveArea_LeftX) <= EdgeOfHome)
        {
            goal.X = forbidMoveArea_LeftX - EdgeOfHome;
        }

        var data = new ConvertData { finalPos = goal };
        var startsHome = isInBirthArea(start);
        if (startsHome != isHome && (startsHome || isNeedAddTranstion(start))) data.transtionPos = leftDoneGridPos;
        if (isHome) data.finalRotate = homeRotate;
        return data;
    }

    /// <summary>A walk seen from the other side.</summary>
    public static ConvertData getReverseMoveInfo(Vector3 start, Vector3 target)
    {
        var data = new ConvertData { finalPos = target };
        if (!isNear(target, oppPos)) return data;

        if (!isNear(start, rightUpGridPos)) data.transtionPos = rightUpGridPos;
        data.finalRotate = enemyRotate;
        return data;
    }

    /// <summary>How the avatar looks at the end of a walk.</summary>
    public static Quaternion getFinalRotate(ConvertData data, Vector3 start) =>
        data.hasFinalRotate ? data.finalRotate : getLookRotate(data.hasTranstionPos ? data.transtionPos : start, data.finalPos);

    public static Quaternion getLookRotate(Vector3 start, Vector3 end) => Angles.LookAlong(end - start);

    // ---- The other side ----

    /// <summary>The same place seen from the other side.</summary>
    public static Vector3 getConvertPos(Vector3 position)
    {
        if (isPosInAsyncArea(position)) return -position;
        return position.X >= forbidMoveArea_RightX ? masterPos : oppPos;
    }

    public static Quaternion getConvertRotate(Quaternion rotation) => facing(Angles.ToEuler(rotation).Y + 180);

    public static bool isPosInAsyncArea(Vector3 position) =>
        position.X is >= forbidMoveArea_LeftX and <= forbidMoveArea_RightX && position.Z is >= forbidMoveArea_DownZ and <= forbidMoveArea_UpZ;

    // ---- The server's numbers ----

    public static Vector3 v3ToServer(Vector3 value) =>
        new(MathF.Ceiling(value.X * ServerUnit), MathF.Ceiling(value.Y * ServerUnit), MathF.Ceiling(value.Z * ServerUnit));

    public static Vector3 v3toClient(Vector3 value) => value / ServerUnit;

    public static Quaternion v3toClientQuatertion(Vector3 angles) => Angles.FromEuler(angles / ServerUnit);

    // ---- Other places ----

    /// <summary>1 at home, 2 elsewhere.</summary>
    public static int getPosIndex(Vector3 target) => isInBirthArea(target) ? 1 : 2;

    /// <summary>1 at the rival's place, 2 elsewhere.</summary>
    public static int getReversePosIndex(Vector3 target) => isNear(target, oppPos) ? 1 : 2;

    /// <summary>The way there passes the corner of the board.</summary>
    public static bool isNeedAddTranstion(Vector3 target) => target.X > leftDoneGridPos.X || target.Z > leftDoneGridPos.Z;

    public static bool reverse_isNeedAddTranstion(Vector3 target) => !isNear(target, rightUpGridPos);

    /// <summary>Beside the board, for those who only look on.</summary>
    /// <param name="slot">0 to 5.</param>
    public static Vector3 getWatchPos(int slot) => new(-11.96f, 0, -5 + 3 * slot);

    /// <summary>The place of an avatar in a bid round.</summary>
    public ConvertData getRushBuyPosAndRotate(int slot)
    {
        var place = _rushBuyData[slot];
        return new ConvertData { finalPos = new Vector3(place.X, place.Y, place.Z), finalRotate = facing(place.W) };
    }

    private static Quaternion facing(float yaw) => Angles.FromEuler(new Vector3(0, yaw, 0));

    private static bool isNear(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < Near;

    private static bool isInBirthArea(Vector3 position) =>
        position.X >= masterBirthArea_LeftDown.X && position.X <= masterBirthArea_RightUp.X
        && position.Z >= masterBirthArea_LeftDown.Z && position.Z <= masterBirthArea_RightUp.Z;

    // "x,y,z,yaw;..." for each place.
    private static Vector4[] readRushBuyData() =>
    [
        .. CsCallLua.GetMicfConfigByKey("playerPosition").Split(';', StringSplitOptions.RemoveEmptyEntries)
            .Select(place => Array.ConvertAll(place.Split(','), number => float.Parse(number, CultureInfo.InvariantCulture)))
            .Select(numbers => new Vector4(numbers[0], numbers[1], numbers[2], numbers[3])),
    ];
}

/// <summary>A walk of an avatar.</summary>
public sealed class ConvertData
{
    private Vector3 _transtionPos;
    private Quaternion _finalRotate;

    /// <summary>A corner of the board that it passes.</summary>
    public Vector3 transtionPos
    {
        get => _transtionPos;
        set => (_transtionPos, hasTranstionPos) = (value, true);
    }

    public bool hasTranstionPos { get; private set; }

    public Vector3 finalPos { get; set; }

    /// <summary>How it looks when it has arrived.</summary>
    public Quaternion finalRotate
    {
        get => _finalRotate;
        set => (_finalRotate, hasFinalRotate) = (value, true);
    }

    public bool hasFinalRotate { get; private set; }

    /// <summary>What the server is told of it.</summary>
    public Quaternion upLoadRotate { get; set; }
}
