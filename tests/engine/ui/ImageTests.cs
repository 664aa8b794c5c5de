/*
 * Checks the geometry images produce by reading their vertices after a frame: the corners of
 * sliced pictures, texture coordinates in a growing atlas, and the part a cropped picture shows.
 * The pixels themselves don't matter, so the textures are left blank.
 */
using System.Numerics;
using Orveline.Engine.UI;

namespace Orveline.Engine.Tests.UI;

public sealed class ImageTests
{
    [Theory]
    [InlineData(100, 50, 10)] // room for both borders
    [InlineData(100, 12, 6)]
    [InlineData(8, 50, 4)]
    public void BordersShrinkEvenlySoThatRoundCornersStayRound(float width, float height, float corner)
    {
        // Both borders need 20. A height of 12 leaves 12 / 20 of that, so each border becomes 6,
        // across as well as down; a width of 8 gives 4. One factor serves both directions.
        using var screen = new Screen();
        var image = screen.Add<Image>("button", 0, 0, width, height);
        image.Sprite = MakeSprite(32, border: 10);
        image.Kind = ImageKind.Sliced;

        screen.Play();

        var corners = image.Vertices.ToArray().Select(vertex => new Vector2(vertex.Position.X, vertex.Position.Y)).ToArray();
        Assert.Contains(new Vector2(corner, corner), corners);
        Assert.Contains(new Vector2(width - corner, height - corner), corners);
    }

    [Fact]
    public void PicturesKeepTheirPlaceWhenTheAtlasGrowsInTheMiddleOfAFrame()
    {
        using var screen = new Screen();
        var images = new List<Image>();
        for (var i = 0; i < 150; i++)
        {
            images.Add(screen.Add<Image>($"picture {i}", 0, 0, 100, 100));
            images[i].Sprite = MakeSprite(190, border: 0);
        }

        // Taken before the frame in which the pictures enter the atlas. The next assertion makes
        // sure that it really grew meanwhile, or the test would prove nothing.
        var generation = Atlas.Generation;
        screen.Play();

        Assert.NotEqual(generation, Atlas.Generation);
        foreach (var image in images)
        {
            // Looked up after the frame, so images whose vertices were made before the growth must
            // have been given new coordinates too.
            var topLeft = Atlas.Coordinate(Atlas.Find(image.Sprite!)!.Value, Vector2.Zero);
            Assert.Contains(topLeft, image.Vertices.ToArray().Select(vertex => vertex.TextureCoordinate));
        }
    }

    [Theory]
    [InlineData(100, 50, 0.5f, 0.25f)]
    [InlineData(200, 200, 1, 1)]
    [InlineData(400, 100, 1, 0.25f)] // wider than the picture: it grows
    public void ACroppedPictureKeepsItsSizeWhileItFillsTheRectangle(float width, float height, float shownAcross, float shownDown)
    {
        using var screen = new Screen();
        var image = screen.Add<Image>("backdrop", 0, 0, width, height);
        // 400 pixels at 2 per unit make 200 x 200 units. A rectangle of 100 x 50 shows a half and
        // a quarter of it; one of 400 x 100 doubles it to 400 x 400 and shows its full width and a
        // quarter of its height.
        image.Sprite = Sprite.Whole(new Texture("picture", 400, 400, new byte[400 * 400 * 4]), pixelsPerUnit: 2);
        screen.Play();
        var whole = ShownPart(image);

        image.IsCropped = true;
        screen.Play();

        // Divided by the span of the whole picture, since its coordinates cover only its part of
        // the texture.
        Assert.Equal(new Vector2(shownAcross, shownDown), ShownPart(image) / whole);
    }

    // From its lowest to its highest texture coordinates.
    private static Vector2 ShownPart(Image image)
    {
        var points = image.Vertices.ToArray().Select(vertex => vertex.TextureCoordinate).ToArray();
        return points.Aggregate(Vector2.Max) - points.Aggregate(Vector2.Min);
    }

    private static Sprite MakeSprite(int size, float border) => Sprite.Whole(
        new Texture("picture", size, size, new byte[size * size * 4]), new RectBorder(border, border, border, border));
}
