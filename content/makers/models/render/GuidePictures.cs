/*
 * Renders three square pictures for the guided match and saves them as PNG files in the given
 * folder. The hand and the sword are built here from MeshBuilder shapes, turned by Show and put on
 * a stage without a pose; the knight comes from HeroMaker in the first moment of his idle clip.
 * Make hands each stage with its own camera to the local Take, which renders them with the same
 * light, size and sampling.
 */
using System.Numerics;
using Orveline.Content.Models.Heroes;
using static Orveline.Content.Models.Heroes.HeroPaints;

namespace Orveline.Content.Models.Render;

/// <summary>Takes the pictures of the guided match: the hand that shows the way, and what it carries.</summary>
internal static class GuidePictures
{
    private const int Size = 256;
    private const float Detail = 3;

    private static readonly Light _light = new() { Sun = Light.PortraitSun };

    public static void Make(string folder)
    {
        Take(Show(BuildHand(), bow: -0.25f, turn: 0.30f, lean: 0.42f), new Camera(new(0, 0, 6), Vector3.Zero, 22), "guide_hand");
        // From a distance of 6 an angle of 8.6 degrees shows about 0.45 above and below the
        // centre. The sword reaches 0.36 both ways, so it fits at any lean.
        Take(Show(BuildSword(), bow: 0, turn: 0.25f, lean: -0.75f), new Camera(new(0, 0, 6), Vector3.Zero, 8.6f), "guide_sword");

        // Rowan from behind, as he is carried to the board, seen as steeply as there.
        var pose = JobClips.Idle(Job.Knight).PoseAt(0);
        // The half turn shows his back to the camera, and the extra 0.35 a little of his side.
        var place = Matrix4x4.CreateScale(HeroMaker.Scale) * Matrix4x4.CreateRotationY(MathF.PI + 0.35f);
        var rowan = new Stage().Add(HeroMaker.Build(Race.Human, Job.Knight, Detail), pose, place, Stage.OwnSide, Stage.Stars[0]);
        // Looks down at about 41 degrees: 4.58 lower over a distance of 5.2.
        Take(rowan, new Camera(new(0, 5.2f, 5.2f), new(0, 0.62f, 0), 14.5f), "guide_rowan");

        void Take(Stage stage, Camera camera, string name) =>
            new Renderer(stage, camera, _light).Draw(Size, Size, samples: 3).Save(Path.Combine(folder, name + ".png"));
    }

    /// <summary>A gloved hand, from its cuff up to the finger that points.</summary>
    private static Mesh BuildHand()
    {
        var builder = new MeshBuilder(Detail);
        builder.Paint(new(0xFFF1DA, Surface.Body)).At(0.02, -0.02, 0).Ball(0.31, 0.33, 0.19);
        AddFinger(builder, 0.108, (-0.17, 0.15, 0.03), (-0.19, 0.5, 0.05), (-0.20, 0.86, 0.03));
        // The pointing finger above runs straight up to 0.86; this one and the next two rise, then
        // bend down and forward to +z, towards the camera, and so look curled.
        AddFinger(builder, 0.108, (0.035, 0.20, 0.02), (0.035, 0.35, 0.10), (0.03, 0.24, 0.20));
        AddFinger(builder, 0.104, (0.20, 0.14, 0.02), (0.215, 0.28, 0.09), (0.205, 0.17, 0.19));
        AddFinger(builder, 0.094, (0.325, 0.03, 0), (0.345, 0.16, 0.07), (0.335, 0.06, 0.16));
        AddFinger(builder, 0.10, (-0.20, -0.14, 0.08), (-0.33, 0.02, 0.17), (-0.25, 0.16, 0.25), (-0.10, 0.20, 0.29));

        // Covers the seam between palm and cuff: the palm ends at −0.35, and the cuff has this
        // radius at −0.38. The fingers must be added before this line, as they take the glove's
        // paint from the builder.
        builder.Paint(Gold).At(0.03, -0.37, 0).Ring(0.235, 0.045);
        builder.At(0.03, -0.84, 0).Ring(0.342, 0.03);
        builder.Paint(new(0x3A78DC, Surface.Body)).At(0.03, -0.86, 0);
        builder.Lathe(18, 3, (0, 0), (0.34, 0), (0.345, 0.05), (0.30, 0.28), (0.235, 0.48), (0.1, 0.49));
        return builder.Build();
    }

    /// <summary>
    /// Gives the points one radius and closes the open ends of the tube with balls of that radius.
    /// It needs at least one point, since the first and last are read.
    /// </summary>
    private static void AddFinger(MeshBuilder builder, double radius, params ReadOnlySpan<(double X, double Y, double Z)> joints)
    {
        var points = new (double, double, double, double)[joints.Length];
        for (var i = 0; i < joints.Length; i++) points[i] = (joints[i].X, joints[i].Y, joints[i].Z, radius);
        builder.At(0, 0, 0).Tube(9, points);
        foreach (var end in new[] { joints[0], joints[^1] }) builder.At(end.X, end.Y, end.Z).Ball(radius);
    }

    /// <summary>The knight's, upright around its middle.</summary>
    private static Mesh BuildSword()
    {
        // Has its own measures, close to those of the sword in JobParts but without tilt or hand,
        // so a change there does not reach this picture. It runs from −0.356 to 0.36, and Show
        // therefore turns it about its middle.
        var builder = new MeshBuilder(Detail);
        builder.Paint(Wood).At(0, -0.31, 0).Lathe(7, 1, (0.024, 0), (0.022, 0.14));
        builder.Paint(Gold).At(0, -0.32, 0).Ball(0.036);
        builder.At(0, -0.165, 0).Box(0.21, 0.038, 0.05, bevel: 0.008);
        builder.Paint(Blade).At(0, -0.15, 0).Leaf(0.022, (-0.045, 0), (0.045, 0), (0.05, 0.36), (0, 0.51), (-0.05, 0.36));
        return builder.Build();
    }

    /// <summary>Turned as angles of <see cref="MeshBuilder.At"/> do.</summary>
    private static Stage Show(Mesh mesh, float bow, float turn, float lean) => new Stage().Add(
        mesh, [], Matrix4x4.CreateRotationX(bow) * Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateRotationZ(lean), Vector3.One, Vector3.One);
}
