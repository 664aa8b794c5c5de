/*
 * Checks effects that recolour the UI: greying a node with its children, and two gradients that
 * rewrite a list of vertices. The grey test needs scene objects and therefore a HeadlessGame,
 * while the gradient tests call ModifyMesh directly on the quads that Quad builds.
 */
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;
using Orveline.Testing;

namespace Orveline.Client.Tests.UI;

public class ColourEffectTests
{
    private static readonly PackedColour Red = new(255, 0, 0, 255);
    private static readonly PackedColour Blue = new(0, 0, 255, 255);

    [Fact]
    public void GreyedTwiceAndRestoredOnceTheColoursAreBack()
    {
        using var game = new HeadlessGame();
        var panel = new SceneObject("panel", isRect: true);
        var text = new SceneObject("text", panel, isRect: true).Add(new Text { Colour = Red });
        var hidden = new SceneObject("hidden", panel, isActive: false, isRect: true).Add(new Text { Colour = Blue });
        var image = panel.Add<Image>();

        // The second call meets colours that are already grey. If it stored those as the ones to
        // restore, the single Recovery below would leave the text grey.
        UIGray.SetUIGray(panel);
        UIGray.SetUIGray(panel);
        // The text on the inactive node keeps its blue: greying passes it by.
        Assert.Equal((new Colour(0.5f, 0.5f, 0.5f), (Colour)Blue, "Custom/UI-Gray"), (text.Colour, hidden.Colour, image.Material!.Shader.Name));
        UIGray.Recovery(panel);

        Assert.Equal(((Colour)Red, null), (text.Colour, image.Material));
    }

    /// <summary>
    /// Two stops sit on the edges, so a quad keeps its 6 vertices. A third stop in between cuts it
    /// into two quads, hence 12, and a single colour leaves no vertices at all.
    /// </summary>
    [Theory]
    [InlineData("0: FF0000", 0)]
    [InlineData("0: FF0000, 1: 0000FF", 6)]
    [InlineData("0: FF0000, 0.25: 00FF00, 1: 0000FF", 12)]
    public void EachQuadShowsTheWholeGradient(string gradient, int verticesPerQuad)
    {
        var mesh = new List<UiVertex>([.. Quad(0), .. Quad(20)]);
        new GradientColor { gradientColor = Gradient.Parse(gradient) }.ModifyMesh(mesh);

        Assert.Equal(2 * verticesPerQuad, mesh.Count);
        Assert.All(mesh, vertex => Assert.Equal(vertex.Position.Y switch { 10 => Red, 0 => Blue, _ => new PackedColour(0, 255, 0, 255) }, vertex.Colour));
        // Stops count from the top edge: 10 - 0.25 * 10 = 7.5 is where the cut has to be.
        if (verticesPerQuad == 12) Assert.Contains(mesh, vertex => vertex.Position.Y == 7.5f);
    }

    [Fact]
    public void AGradientMovesByItsOffset()
    {
        var mesh = Quad(0);
        var effect = new UIGradient { gradient = Gradient.Parse("0: FF0000, 1: 0000FF"), Offset = 0.5f };
        effect.ModifyMesh(mesh);
        // Shifted by half, one edge stays at the first colour and the other gets only to the
        // middle, where 127.5 is rounded to 128. Distinct folds the six vertices into these two
        // colours.
        Assert.Equal([Red, new PackedColour(128, 0, 128, 255)], mesh.OrderBy(vertex => vertex.Position.Y).Select(vertex => vertex.Colour).Distinct());

        // Without any width there is only the beginning.
        var line = Quad(0).ConvertAll(vertex => vertex with { Position = Vector3.Zero });
        new UIGradient { gradient = Gradient.Parse("0: FF0000, 1: 0000FF") }.ModifyMesh(line);
        Assert.All(line, vertex => Assert.Equal(Red, vertex.Colour));
    }

    /// <summary>Ten high and wide, in the order of the engine's meshes.</summary>
    private static List<UiVertex> Quad(float left)
    {
        (float X, float Y)[] corners = [(0, 10), (10, 10), (10, 0), (0, 0)];
        // Two triangles that share the diagonal from corner 0 to corner 2, so a quad is six
        // vertices and not four.
        return new[] { 0, 1, 2, 2, 3, 0 }
            .Select(corner => new UiVertex(new Vector3(left + corners[corner].X, corners[corner].Y, 0), PackedColour.White, Vector2.Zero))
            .ToList();
    }
}
