using Orveline.Content.Models;
using Orveline.Content.Pictures;
using Orveline.Content.Sound;

namespace Orveline.Content.Build;

/// <summary>The whole content: what makes it, in order, and the packing.</summary>
public static class AllContent
{
    public static void Build(string sourceFolder, string outputFolder)
    {
        // Each maker with the folders of its code: it runs when something in them has changed.
        var build = new ContentBuild(sourceFolder, outputFolder);
        build.Make("models", ModelsMaker.Make, "models", "pictures");
        build.Make("pictures", PicturesMaker.Make, "pictures");
        build.Make("sound", SoundMaker.Make, "sound");
        build.Pack();
    }
}
