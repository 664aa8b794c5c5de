/*
 * Draws tiny scenes and checks single pixels for what hides what, for ground that passes under the
 * eye and for shadows. Two tests share the camera above and the Draw helper, whose pictures are 40
 * by 40, so pixel 20, 20 is the middle. The ground test needs a level view and sets up its own
 * renderer.
 */
using System.Numerics;
using Orveline.Content.Models;
using Orveline.Content.Models.Render;

namespace Orveline.Content.Tests.Models;

public sealed class RendererTests
{
    /// <summary>
    /// The small step in z keeps the view from running exactly along the y axis.
    /// </summary>
    private static readonly Camera _fromAbove = new(new(0, 10, 0.01f), Vector3.Zero, 60);

    [Fact]
    public void WhatIsNearerHidesWhatIsBehindAndTheRestStaysClear()
    {
        var builder = new MeshBuilder();
        // The nearer slab is added first, so painting in the order of adding would wrongly leave
        // red on top.
        builder.Paint(new(0x00FF00, Surface.Body)).At(0, 2, 0).Slab(1, 1);
        builder.Paint(new(0xFF0000, Surface.Body)).At(0, 0, 0).Slab(4, 4);

        var picture = Draw(builder, new Light());

        Assert.True(picture[20, 20] is { Y: > 0.7f, X: < 0.6f, W: 1 }, "green in the middle");
        Assert.True(picture[14, 14] is { X: > 0.7f, Y: < 0.6f, W: 1 }, "red around it");
        Assert.Equal(Vector4.Zero, picture[1, 1]);
    }

    [Fact]
    public void GroundThatRunsBehindTheEyeIsDrawnUpToIt()
    {
        var stage = new Stage().Add(new MeshBuilder().Paint(new(0xFFFFFF, Surface.Paper)).Slab(100, 100).Build());
        var ahead = new Camera(new(0, 1, 0), new(0, 1, -10), 60);

        var picture = new Renderer(stage, ahead, new Light()).Draw(20, 20);

        // The eye looks level, so row 5 is above the horizon and stays clear, while row 19 shows
        // the ground close to the eye.
        Assert.All(Enumerable.Range(0, 20), x => Assert.Equal((0, 1), (picture[x, 5].W, picture[x, 19].W)));
    }

    [Fact]
    public void ShadowsFallAwayFromTheSun()
    {
        var builder = new MeshBuilder();
        builder.Paint(new(0xFFFFFF, Surface.Paper)).Slab(8, 8);
        builder.At(0, 1, 0).Slab(1, 1);

        var picture = Draw(builder, new Light { Sun = Vector3.Normalize(new(-1, 1, 0)), ShadowSoftness = 0.02f });

        // One unit above the ground, so its shadow lies one unit to the right.
        Assert.True(picture[24, 20].X < picture[15, 20].X * 0.7f);
    }

    private static Orveline.Content.Pictures.Picture Draw(MeshBuilder builder, Light light) =>
        new Renderer(new Stage().Add(builder.Build()), _fromAbove, light).Draw(40, 40);
}
