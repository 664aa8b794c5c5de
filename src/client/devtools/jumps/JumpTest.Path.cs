/*
 * Turns the pointer into a path of jumps. In each frame a press picks a point, the role or a cell,
 * whatever is dragged follows the pointer, and a release or a removal settles the result; then the
 * clip of the role and the line are brought up to date. The order in _PlayerModePoints is the
 * order of the jumps, and each point holds the distance from the one before, so a change has to
 * measure its neighbour too. Markers taken away wait in _PointObj to be used again.
 */
using System.Globalization;
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

// The path: points are laid by a click, moved with Q held, and taken away by the right button. The role can be dragged too.
public sealed partial class JumpTest
{
    private const float Reach = 100;

    private readonly List<PointObjData> _PlayerModePoints = [];
    private readonly Queue<SceneObject> _PointObj = [];

    /// <summary>Where the path begins.</summary>
    private Vector3 firstPoint = _start;

    /// <summary>
    /// True while the role is dragged; for a point _DragPointObj says the same.
    /// </summary>
    private bool isTrue;
    private Vector3 _DragOldTrans;
    private PointObjData? _DragPointObj;

    protected override void OnFrame(float seconds)
    {
        if (Input.PointerWentDown && !EventSystem.IsPointerOverInterface) press(Input.IsDown(Key.Q));
        if (isTrue) follow(role);
        if (_DragPointObj != null) follow(_DragPointObj.PointObj.Transform);
        // Comes after both follow calls, so that the object is let go at this frame's place of the
        // pointer.
        if (Input.PointerWentUp) drop();
        if (Input.PointerAsked && pointUnderPointer() is { } asked) remove(asked);

        followJump();
        drawLine();
    }

    private void press(bool isQ)
    {
        if (isQ)
        {
            _DragPointObj = pointUnderPointer();
            return;
        }

        // Only the first hit counts: a "Wait" object stops the click instead of letting it through
        // to what lies behind.
        if (objectsUnderPointer(Reach).FirstOrDefault() is not { } hit || hit.Name.Contains("Wait")) return;
        if (hit.Name.Contains("low"))
        {
            roleAnim.idle();
            (isTrue, _DragOldTrans) = (true, hit.Transform.Position with { Y = 0 });
            return;
        }

        // A marker is a child of its cell, so a click on it finds the cell through its parents.
        // Setting _GridPoint also decides which cell keeps the speeds entered next.
        if ((hit.Get<GridBindler>() ?? hit.GetInParents<GridBindler>()) is not { } cell) return;
        _GridPoint = cell.Object.Get<GridPoint>();
        if (_PlayerModePoints.Find(jump => jump.GridIndex == cell.index) is { } known) showSpeeds(known.Distance);
        else if (!_isPlayMode) lay(cell);
    }

    /// <summary>The role looks at the cell, and jumps there from the last one.</summary>
    private void lay(GridBindler cell)
    {
        if (!_PointObj.TryDequeue(out var marker)) marker = point!.Copy(cell.Object);
        marker.Name = $"Sphere{_PlayerModePoints.Count}";
        // Must be set before measure, which takes the first distance from it.
        if (_PlayerModePoints.Count == 0) firstPoint = role.Position;
        var jump = new PointObjData(marker);
        putOn(jump, cell);
        marker.SetActive(true);
        role.LookAt(marker.Transform.Position);

        _PlayerModePoints.Add(jump);
        measure(_PlayerModePoints.Count - 1);
        show(_PlayerModeTips, _table.Has(jump.Distance) ? string.Create(CultureInfo.InvariantCulture, $"{jump.Distance}米的距离有设置") : "");
    }

    private void remove(PointObjData jump)
    {
        _PlayerModePoints.Remove(jump);
        putAway(jump);
        // The point after the removed one now starts elsewhere. With the path beginning at 0 and
        // points at 3, 7 and 12, taking away 7 turns the last distance from 5 into 9.
        for (var i = 0; i < _PlayerModePoints.Count; i++)
        {
            _PlayerModePoints[i].PointObj.Name = $"Sphere{i}";
            measure(i);
        }
    }

    private void clearPath()
    {
        _PlayerModePoints.ForEach(putAway);
        _PlayerModePoints.Clear();
    }

    private void putAway(PointObjData jump)
    {
        jump.PointObj.SetActive(false);
        _PointObj.Enqueue(jump.PointObj);
    }

    private static void putOn(PointObjData jump, GridBindler cell)
    {
        jump.GridIndex = cell.index;
        jump.PointObj.Transform.SetParent(cell.Transform);
        jump.PointObj.Transform.Position = cell.Transform.Position with { Y = 0 };
    }

    /// <summary>How far it is from the point before, in whole units; the jump takes the speeds for that.</summary>
    private void measure(int index)
    {
        var start = index == 0 ? firstPoint : _PlayerModePoints[index - 1].PointObj.Transform.Position;
        var jump = _PlayerModePoints[index];
        // Height is left out and the rest rounded up: 2.3 and 3 both use the speeds for 3, while
        // 5.1 counts as 6.
        jump.Distance = MathF.Ceiling(Vector3.Distance(start with { Y = 0 }, jump.PointObj.Transform.Position with { Y = 0 }));
        // showSpeeds also makes this the distance that the fields edit, so the point measured last
        // is the one shown.
        setSpeeds(jump, showSpeeds(jump.Distance));
    }

    // ---- Dragging ----

    private static void follow(Transform dragged)
    {
        // The object's own hits are passed over, or it would be placed on itself. With nothing
        // else under the pointer it stays where it is.
        if (hitsUnderPointer(float.PositiveInfinity).FirstOrDefault(hit => !dragged.Object.Holds(hit.Object)) is { Collider: not null } hit)
            dragged.Position = hit.Point with { Y = 0 };
    }

    private void drop()
    {
        if (_DragPointObj is { } moved) dropPoint(moved);
        else if (isTrue) dropRole();
        (_DragPointObj, isTrue) = (null, false);
    }

    private void dropPoint(PointObjData moved)
    {
        if (below(moved.PointObj)?.Get<GridBindler>() is not { } cell) return;

        putOn(moved, cell);
        var index = _PlayerModePoints.IndexOf(moved);
        // Moving a point changes two jumps. Its own is measured last, so that the fields end on
        // it.
        if (index + 1 < _PlayerModePoints.Count) measure(index + 1);
        measure(index);
    }

    /// <summary>The next run begins where the role was dropped.</summary>
    private void dropRole()
    {
        if (below(role.Object) is not { } ground) return;

        if (ground.Get<GridBindler>() is { } cell)
        {
            ChangePoint = role.Position = cell.Transform.Position with { Y = 0 };
            // The run goes on after the last point on this cell: with points on cells 4, 7 and 9,
            // a drop on 7 gives 2. A cell without a point gives -1 + 1, the beginning.
            _CurIndex = _PlayerModePoints.FindLastIndex(jump => jump.GridIndex == cell.index) + 1;
        }
        else
        {
            role.Position = _DragOldTrans;
            _CurIndex = 0;
        }
    }

    private static SceneObject? below(SceneObject dragged)
    {
        // Starts one unit higher, because dragged things lie at height 0 like the points
        // themselves.
        var down = new Ray(dragged.Transform.Position + Vector3.UnitY, -Vector3.UnitY);
        return Physics.RaycastAll(down).Select(hit => hit.Object).FirstOrDefault(hit => !dragged.Holds(hit) && !hit.Name.Contains("Sphere") && !hit.Name.Contains("low"));
    }

    private static IEnumerable<RayHit> hitsUnderPointer(float reach) =>
        Camera.Main is { } camera ? Physics.RaycastAll(camera.ScreenToRay(Input.PointerPosition), reach) : [];

    private static IEnumerable<SceneObject> objectsUnderPointer(float reach) => hitsUnderPointer(reach).Select(hit => hit.Object);

    private PointObjData? pointUnderPointer() =>
        _PlayerModePoints.Find(jump => jump.PointObj == objectsUnderPointer(Reach).FirstOrDefault());

    private void drawLine()
    {
        _LineRender!.Enabled = _PlayerModePoints.Count > 0;
        _LineRender.Points.Clear();
        // Begins at firstPoint and not at the role, so the line stays in place while the role
        // jumps.
        _LineRender.Points.AddRange([firstPoint, .. _PlayerModePoints.Select(jump => jump.PointObj.Transform.Position with { Y = 0 })]);
    }
}
