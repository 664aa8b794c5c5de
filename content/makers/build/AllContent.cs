using Orveline.Content.Models;
using Orveline.Content.Models.Avatars;
using Orveline.Content.Models.Heroes;
using Orveline.Content.Models.Render;
using Orveline.Content.Models.Scenery;
using Orveline.Content.Pictures;
using Orveline.Content.Sound;

namespace Orveline.Content.Build;

/// <summary>The whole content: what makes it, in order, and the packing.</summary>
public static class AllContent
{
    /// <param name="releaseFolder">an update server's folder, to be brought up to date too</param>
    public static void Build(string sourceFolder, string outputFolder, string? releaseFolder = null)
    {
        // Two tests or programs may begin at once.
        using var _ = FolderLock.Wait(outputFolder);
        // Each folder that is made, what makes it, and where the code for that lies.
        var build = new ContentBuild(sourceFolder, outputFolder);
        build.Make("models", ModelsMaker.Make, "models");
        build.Make("heroes", HeroTemplates.Make, "models");
        build.Make("avatars", AvatarTemplates.Make, "models");
        build.Make("boards", SceneTemplates.Make, "models");
        build.Make("portraits", Portraits.Make, "models", "pictures");
        build.Make("backdrops", Backdrops.Make, "models", "pictures");
        build.Make("wood", Backdrops.MakeWooden, "models", "pictures");
        build.Make("pictures", PicturesMaker.Make, "pictures");
        build.Make("atlases", PicturesMaker.MakeAtlases, "pictures");
        build.Make("sound", SoundMaker.Make, "sound");
        build.Pack();
        build.MakeRelease();
        if (releaseFolder != null) Console.WriteLine($"{build.MakeRelease(releaseFolder)} files are new in {releaseFolder}");
    }
}
