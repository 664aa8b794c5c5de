using System.Globalization;
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>
/// Tunes how a role jumps. A click lays the next point of its path on a cell, the fields take the speeds for the distance of that
/// jump, and the role tries the path out. Objects are known by their names: points have "Sphere" in it, the role "low", and what
/// can't be jumped to "Wait".
/// </summary>
public sealed partial class JumpTest : Component
{
    private const float DefaultSpeed = 5;
    private const float CellWidth = 2.5f;

    private static readonly Vector3 _start = new(-8.69f, 0, -8.7f);

    private readonly RoleAction roleAnim = new();
    private JumpTable _table = null!;
    private GridPoint? _GridPoint;
    private float _KeyDistance;
    private bool _isPlayMode;

    /// <summary>The fields are filled by the tool itself.</summary>
    private bool isTouch;

    // ---- What the scene has ----

    public RoleBindler? roleBindler { get; set; }

    /// <summary>The point that all others are copied from.</summary>
    public SceneObject? point { get; set; }

    public LineRenderer? _LineRender { get; set; }

    /// <summary>The distance, and the hint to it.</summary>
    public Text? Grid { get; set; }

    public Text? Tips { get; set; }

    public Text? _PlayerModeTips { get; set; }

    /// <summary>The vertical speed.</summary>
    public InputField? KInputField { get; set; }

    /// <summary>The horizontal speed.</summary>
    public InputField? SInputField { get; set; }

    public SceneObject? _SpeedView { get; set; }

    public SceneObject? _PlayModeView { get; set; }

    public SceneObject? BtnSave { get; set; }

    public SceneObject? BtnPlayMode { get; set; }

    public SceneObject? BtnSetMode { get; set; }

    public SceneObject? BtnJump { get; set; }

    public SceneObject? BtnStop { get; set; }

    // ---- Its files ----

    public string _Path { get; set; } = Device.Current.PersistentFolder + "/Test/temp/JumpData.txt";

    public string _TxtPath { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.DesktopDirectory, Environment.SpecialFolderOption.DoNotVerify), "JumpValueConfig.txt");

    // ---- The buttons ----

    public void PlayMode() => showMode(isPlayMode: true);

    /// <summary>Begins a new path.</summary>
    public void SetMode()
    {
        OnBtnStop();
        showMode(isPlayMode: false);
        role.Position = _start;
        clearPath();
    }

    public void SaveData()
    {
        _table.SaveData();
        show(Tips, "");
        BtnSave?.SetActive(false);
    }

    public void OutPutTxt()
    {
        _table.OutPutTxt(_TxtPath);
        Log.Info($"Exported to {_TxtPath}");
        show(Tips, _TxtPath);
    }

    protected override void OnStart()
    {
        _table = new JumpTable(_Path);
        _table.ReadData();
        roleAnim.setAnimatorPlayer(roleBindler!.animatorPlayer);
        roleAnim.idle();
        role.Position = _start;
        KInputField!.Changed = text => onSpeedChanged(text, float.NegativeInfinity, (data, speed) => data with { VerticalSpeed = speed });
        SInputField!.Changed = text => onSpeedChanged(text, 0, (data, speed) => data with { HorizontalSpeed = speed });
        showMode(isPlayMode: false);
    }

    protected override void OnDestroyed() => roleAnim.destory();

    private Transform role => roleBindler!.Transform;

    private void showMode(bool isPlayMode)
    {
        _isPlayMode = isPlayMode;
        point!.SetActive(!isPlayMode);
        _SpeedView?.SetActive(!isPlayMode);
        _PlayModeView?.SetActive(isPlayMode);
        BtnSave?.SetActive(false);
        BtnPlayMode?.SetActive(!isPlayMode);
        BtnSetMode?.SetActive(isPlayMode);
        BtnJump?.SetActive(isPlayMode);
        BtnStop?.SetActive(false);
        show(_PlayerModeTips, "");
    }

    // ---- The speeds of a distance ----

    /// <summary>Shows the speeds for this distance, or those that stand in for them, and gives them back.</summary>
    private PointData showSpeeds(float distance)
    {
        _KeyDistance = distance;
        show(Grid, string.Create(CultureInfo.InvariantCulture, $"{distance}米 相差格子数：{MathF.Round(distance / CellWidth)}"));

        var found = _table.GetPointData(distance);
        var isOwn = found?.Distance == distance;
        show(Tips, isOwn ? "" : "跳跃的格子没有设置过,默认使用" + (found == null ? "5" : string.Create(CultureInfo.InvariantCulture, $"{found.Distance}米的参数")));
        BtnSave?.SetActive(!isOwn);

        found ??= new PointData(0, DefaultSpeed, DefaultSpeed);
        isTouch = true;
        KInputField!.Value = found.VerticalSpeed.ToString(CultureInfo.InvariantCulture);
        SInputField!.Value = found.HorizontalSpeed.ToString(CultureInfo.InvariantCulture);
        isTouch = false;
        return found;
    }

    /// <param name="above">the speed must be greater than this</param>
    private void onSpeedChanged(string text, float above, Func<PointData, float, PointData> change)
    {
        if (_GridPoint == null || isTouch || !float.TryParse(text, CultureInfo.InvariantCulture, out var speed) || !(speed > above)) return;

        var known = _table.Has(_KeyDistance) ? _table.GetPointData(_KeyDistance)! : new PointData(_KeyDistance, numberIn(KInputField!), numberIn(SInputField!));
        var data = change(known, speed);
        (_GridPoint.VerticalSpeed, _GridPoint.HorizontalSpeed) = (data.VerticalSpeed, data.HorizontalSpeed);
        foreach (var jump in _PlayerModePoints.Where(jump => jump.Distance == _KeyDistance)) setSpeeds(jump, data);
        _table.Set(data);
        SaveData();
    }

    private static float numberIn(InputField field) =>
        float.TryParse(field.Value, CultureInfo.InvariantCulture, out var number) && number > 0 ? number : DefaultSpeed;

    private static void setSpeeds(PointObjData jump, PointData data) =>
        (jump.VerticalSpeed, jump.HorizontalSpeed) = (data.VerticalSpeed, data.HorizontalSpeed);

    private static void show(Text? label, string text)
    {
        if (label.Exists()) label.Content = text;
    }
}
