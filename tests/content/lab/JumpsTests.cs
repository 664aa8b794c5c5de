/*
 * Drives the jump scene with a fake mouse and reads back its labels, input fields, line and
 * exported table. A test clicks cells to build a path, types speeds or presses buttons through
 * LabGame, then checks the JumpTest component found in the scene. The lab field has to be
 * initialised before the component field, because the search needs the loaded scene.
 */
using System.Numerics;
using Orveline.Client.DevTools;
using Orveline.Engine;

namespace Orveline.Content.Tests.Lab;

/// <summary>The scene in which jumps are tuned, by mouse.</summary>
public sealed class JumpsTests : IDisposable
{
    private readonly LabGame _lab = new("jumps");
    private readonly JumpTest _test = LabGame.Find<JumpTest>();

    public void Dispose() => _lab.Dispose();

    [Fact]
    public void AJumpHasTheSpeedsOfTheLongestDistanceThatItCovers()
    {
        _lab.Click(At(2, 7));
        Assert.Equal("5米 相差格子数：2", _test.Grid!.Content);
        Assert.Equal("跳跃的格子没有设置过,默认使用5", _test.Tips!.Content);
        (_test.KInputField!.Value, _test.SInputField!.Value) = ("3", "10");
        // Who doesn't move ahead never arrives.
        _test.SInputField.Value = "0";
        // Neither "0" nor "fast" is kept: the next jump and the exported row still have 10.
        _test.SInputField.Value = "fast";

        _lab.Click(At(5, 7));
        // From column 2 to column 5 are 3 cells of 2.5, so 7.5, which the label shows as 8. No
        // speeds are set for that length, and those of 5 are taken.
        Assert.Equal(("8米 相差格子数：3", "跳跃的格子没有设置过,默认使用5米的参数"), (_test.Grid.Content, _test.Tips.Content));
        Assert.Equal(("3", "10"), (_test.KInputField.Value, _test.SInputField.Value));

        _lab.Click(At(5, 6));
        Assert.Equal("跳跃的格子没有设置过,默认使用5米的参数", _test.Tips.Content);

        _test._TxtPath = _lab.Folder + "/table.txt";
        _lab.Press("Export");
        Assert.Equal(["id,距离,垂直速度,水平速度", "id,distance,verticalSpeed,horizontalSpeed", "int,float,float,float", "CS,CS,CS,CS", "1,5,3,10"], File.ReadAllLines(_test._TxtPath));
    }

    [Fact]
    public void WithoutTheMiddlePointThereIsOneLongJump()
    {
        Vector3[] path = [At(1, 4), At(3, 4), At(7, 4)];
        foreach (var cell in path) _lab.Click(cell);
        Assert.Equal("10米 相差格子数：4", _test.Grid!.Content);

        _lab.Ask(path[1]);

        Assert.Equal("15米 相差格子数：6", _test.Grid.Content);
        // The line has one point ahead of the clicked cells, so that one is skipped.
        Assert.Equal([path[0], path[2]], _test._LineRender!.Points.Skip(1));
    }

    [Fact]
    public void TheRoleJumpsAlongThePathAndGoesOnFromWhereItIsPut()
    {
        Vector3[] path = [At(2, 5), At(4, 5), At(4, 2)];
        foreach (var cell in path) _lab.Click(cell);
        _lab.Press("Try it out");

        _lab.Press("Jump");
        foreach (var cell in path) _lab.PlayUntil(() => IsAt(cell));
        _lab.PlayUntil(() => _test.BtnJump!.IsActive);

        _lab.Drag(Hero.Position + Vector3.UnitY, path[1]);
        Assert.True(IsAt(path[1]));
        _lab.Press("Jump");
        _lab.PlayUntil(() => _test.BtnJump!.IsActive);
        Assert.True(IsAt(path[2]));

        _lab.Press("Jump");
        _lab.Play(40);
        _lab.Press("Stop");
        _lab.Play(60);
        // Stopped 40 frames into the jump, the hero must still be off the path's cells 60 frames
        // later.
        Assert.DoesNotContain(path, IsAt);
    }

    private Transform Hero => _test.roleBindler!.Transform;

    private bool IsAt(Vector3 cell) => Vector3.Distance(Hero.Position, cell) < 0.01f;

    /// <summary>Columns from the left and rows from afar, both from 0.</summary>
    private static Vector3 At(int column, int row) => new((column - 3.5f) * 2.5f, 0, (3.5f - row) * 2.5f);
}
