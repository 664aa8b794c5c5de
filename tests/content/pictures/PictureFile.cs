using System.Numerics;
using Orveline.Content.Pictures;
using Orveline.Engine;

namespace Orveline.Content.Tests.Pictures;

internal static class PictureFile
{
    /// <summary>The picture in a file, as the game reads it.</summary>
    public static Picture Read(string path)
    {
        var texture = Texture.Load(path, File.ReadAllBytes(path));
        var pixels = texture.Pixels.Chunk(4).Select(pixel => new Vector4(pixel[0], pixel[1], pixel[2], pixel[3]) / 255);
        return new Picture(texture.Width, texture.Height, [.. pixels]);
    }
}
