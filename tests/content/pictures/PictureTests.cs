/*
 * Checks that a picture survives saving and reading, and that blurring keeps colour apart from
 * clearness. Each test has its own temporary folder.
 */
using System.Numerics;
using Orveline.Content.Pictures;

namespace Orveline.Content.Tests.Pictures;

public sealed class PictureTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("picture-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ASavedPictureComesBackTheSame()
    {
        // Smooth, striped and clear parts, so that the writer picks different line filters.
        var picture = Picture.Paint(37, 23, (x, y) =>
            new Vector4(x * 7 % 256, y < 12 ? y * 20 : x * y * 31 % 256, (x ^ y) * 4, x < 9 ? 0 : 255 - y) / 255);
        // The folder "new" does not exist yet, so Save has to make it.
        var path = Path.Combine(_folder, "new", "picture.png");

        picture.Save(path);
        var read = PictureFile.Read(path);

        Assert.Equal((37, 23), (read.Width, read.Height));
        // Exact equality works because each channel is a whole number from 0 to 255, divided by
        // 255. Colours under clear pixels must survive too.
        Assert.Equal(picture.Pixels, read.Pixels);
    }

    [Fact]
    public void ClearPixelsDoNotDarkenTheEdgesOfWhatIsBlurred()
    {
        // The clear half is black: a blur that did not weigh colours by alpha would pull green
        // below 0.5 along the edge.
        var picture = Picture.Paint(32, 32, (x, _) => x < 16 ? new Vector4(1, 0.5f, 0, 1) : Vector4.Zero);

        var soft = picture.Blur(3);

        Assert.Contains(soft.Pixels, pixel => pixel.W is > 0.2f and < 0.8f);
        Assert.All(soft.Pixels.Where(pixel => pixel.W > 0.01f), pixel => Assert.Equal(0.5f, pixel.Y, 0.001f));
        Assert.Equal(0.5f, soft.Pixels.Average(pixel => pixel.W), 0.02f);
    }
}
