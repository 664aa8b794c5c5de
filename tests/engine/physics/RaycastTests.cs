/*
 * Sends rays straight down from height 10 at colliders and checks which are hit, how far away and
 * in what order. Shapes supplies single colliders with the scale and turn of their object, for one
 * ray each. The second test stacks boxes above each other and changes the scene between rays, so
 * that a hit must follow the objects' present state. Down builds the rays for both.
 */
using System.Numerics;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Physics;

public sealed class RaycastTests
{
    /// <summary>
    /// A distance of null means a miss. The first box is 3 wide, so a ray at 1.4 hits and one at
    /// 1.6 doesn't; its height of 1 is scaled to 2, which puts the top at 1 and the hit at 10 − 1 =
    /// 9. The plane of 2 by 4 turned by 90 degrees reaches 2 to the right instead of 1, so 1.9
    /// still hits.
    /// </summary>
    public static TheoryData<Collider, Vector3, Vector3, float, float?> Shapes => new()
    {
        // Shape, scale, turn, how far to the right the ray falls from height 10, distance to the hit.
        { new BoxCollider { Size = new Vector3(3, 1, 1) }, new Vector3(1, 2, 1), default, 1.4f, 9 },
        { new BoxCollider { Size = new Vector3(3, 1, 1) }, new Vector3(1, 2, 1), default, 1.6f, null },
        { new BoxCollider { Size = new Vector3(2) }, Vector3.One, new Vector3(0, 0, 45), 0, 10 - MathF.Sqrt(2) },
        { new BoxCollider { Center = new Vector3(0, 1.5f, 0), Size = new Vector3(2.5f, 3, 2.5f) }, Vector3.One, default, 0, 7 },
        { new SphereCollider { Radius = 1 }, new Vector3(2), default, 0, 8 },
        { new SphereCollider { Radius = 1 }, new Vector3(2), default, 2.1f, null },
        { new SphereCollider { Radius = 20 }, Vector3.One, default, 0, null }, // begins inside
        { new PlaneCollider(), Vector3.One, default, 500, 10 },
        { new PlaneCollider { Size = new Vector2(2, 4) }, Vector3.One, new Vector3(0, 90, 0), 1.9f, 10 },
        { new PlaneCollider { Size = new Vector2(2, 4) }, Vector3.One, default, 1.1f, null },
        { new PlaneCollider(), Vector3.One, new Vector3(0, 0, 90), 1, null }, // seen edge-on
    };

    [Theory]
    [MemberData(nameof(Shapes))]
    public void ARayMeetsAShapeWhereItsObjectStands(Collider shape, Vector3 scale, Vector3 turn, float right, float? distance)
    {
        using var game = new HeadlessGame();
        var target = new SceneObject("target");
        (target.Transform.LocalScale, target.Transform.LocalEulerAngles) = (scale, turn);
        target.Add(shape);

        // Engine has to be written out: within this namespace Physics alone would mean the
        // namespace of the tests.
        var hit = Engine.Physics.Raycast(Down(right));

        Assert.Equal(distance != null, hit != null);
        if (hit == null) return;
        Assert.Equal(distance!.Value, hit.Value.Distance, 0.001f);
        // The ray falls from height 10, so the point must lie as far below that as the distance
        // says.
        Assert.Equal(10 - distance.Value, hit.Value.Point.Y, 0.001f);
    }

    [Fact]
    public void AllHitsComeNearestFirstAndAsThingsStandNow()
    {
        using var game = new HeadlessGame();
        var low = AddBox("low", height: 0, layer: 8);
        var high = AddBox("high", height: 4, layer: 9);
        var hidden = AddBox("hidden", height: 6, layer: 8);
        hidden.SetActive(false);
        // The hidden box is the nearest, but inactive objects aren't hit.
        Assert.Equal("high low", Hits());

        // Moves low from 0 to 5, between high at 4 and hidden at 6. No frame is played before the
        // next ray, so the changes have to count at once.
        low.Transform.Position += new Vector3(0, 5, 0);
        hidden.SetActive(true);
        Assert.Equal("hidden low high", Hits());
        // Layers are a bit mask, and only high lies on layer 9.
        Assert.Equal("high", Hits(layers: 1 << 9));
        // From height 10 the ray now ends at 6, which reaches the hidden box but not the one at 5.
        Assert.Equal("hidden", Hits(farthest: 4));

        high.DestroyNow();
        Assert.Equal("hidden low", Hits());

        static string Hits(float farthest = 100, int layers = Engine.Physics.AllLayers) =>
            string.Join(' ', Engine.Physics.RaycastAll(Down(0), farthest, layers).Select(hit => hit.Object.Name));
    }

    /// <summary>
    /// The direction has length 1, so distances are in units of the scene.
    /// </summary>
    private static Ray Down(float right) => new(new Vector3(right, 10, 0), -Vector3.UnitY);

    private static SceneObject AddBox(string name, float height, int layer)
    {
        var box = new SceneObject(name) { Layer = layer };
        box.Transform.Position = new Vector3(0, height, 0);
        box.Add<BoxCollider>();
        return box;
    }
}
