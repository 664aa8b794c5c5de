/*
 * Adds a template and a script to a copy of the built content, lets the script load and create the
 * hero, and counts bright pixels in a picture of it, once after the start and once after a
 * restart. AddToContent must run before LoadMain, so that the added script is part of what is
 * loaded.
 */
using System.IO.Compression;
using System.Numerics;
using System.Text;
using Orveline.Client;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Testing;

namespace Orveline.Content.Tests.Build;

/// <summary>From a script's wish to the picture: packages, queue, template, model and camera together.</summary>
public sealed class ScriptedHeroTests
{
    [DrawnFact]
    public void AScriptPutsAHeroOnTheScreenAgainAfterARestart()
    {
        using var game = BuiltContent.StartGame();
        // The script is appended to Main.lua, so its Main replaces the one defined above it. The
        // old LuaGetResourcePath is kept in a local first: the new one answers for "test" and
        // passes other ids on to it.
        AddToContent(game, """{ "include": "models/hero_fox_mage.glb" }""", "models/hero_fox_mage.glb", """

            local Hero = {}
            function Hero:onLoaded()
                hero = LuaCallCS.getAssetsById("test"):Create(nil, "Hero")
            end
            local getPath = LuaGetResourcePath
            function LuaGetResourcePath(id) return id == "test" and "test.json" or getPath(id) end
            function Main() LuaCallCS.loadResourceByIds(Hero.onLoaded, Hero, 2, 0, { "test" }) end
            """);
        Assert.True(Window.Open("test", 320, 180));
        try
        {
            BuiltContent.LoadMain(game);
            var camera = new SceneObject("camera").Add(new Camera { Background = Colour.Black });
            camera.Object.KeepAcrossScenes();
            camera.Transform.Position = new Vector3(0, 0.6f, -1.8f);
            for (var round = 0; round < 2; round++)
            {
                game.PlayUntil(() => SceneObject.Find("Hero") != null);
                var picture = camera.TakePicture(64, 64);
                // Of 64 × 64 = 4096 pixels, the black background counts for none. Too few bright
                // ones mean no hero, too many that something fills the picture.
                Assert.InRange(picture.Pixels.Chunk(4).Count(pixel => pixel[0] + pixel[1] + pixel[2] > 60), 200, 3000);

                // Without this the next round would find the old hero at once and prove nothing
                // about the restart.
                SceneObject.Find("Hero")!.DestroyNow();
                GameFacade.instance.dispatch(CoreEventType.RESTART_GAME);
            }
        }
        finally
        {
            Window.Close();
        }
    }

    /// <summary>The same content with one more template in a package of its own, and one more script.</summary>
    private static void AddToContent(HeadlessGame game, string template, string needed, string script)
    {
        var folder = Path.Combine(game.Folder, "content");
        foreach (var file in Directory.GetFiles(BuiltContent.PackagedFolder, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(folder, Path.GetRelativePath(BuiltContent.PackagedFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }

        // From here on the game reads the copy, and the built content that other tests share stays
        // as it is.
        Device.Current.PackagedFolder = folder;
        var package = new PackageWriter("test.json", [needed]);
        package.Add("test.json", Encoding.UTF8.GetBytes(template));
        File.WriteAllBytes(folder + "/ab/test.json.ab", package.ToBytes());
        // The new package must be in the catalog too, with the model it needs. ToDictionary fails
        // if the name is already there.
        var catalog = PackageCatalog.Load(folder + "/ab/ab")!.Packages.Append(new("test.json", new PackageEntry(0, "", [needed])));
        new PackageCatalog(catalog.ToDictionary()).Save(folder + "/ab/ab");

        using var scripts = ZipFile.Open(folder + "/orveline/lua/lua.vesdat", ZipArchiveMode.Update);
        using var main = new StreamWriter(scripts.GetEntry("Main.lua.bytes")!.Open());
        // The entry opens at its beginning, where writing would overwrite Main. The script starts
        // with an empty line, so it can't run into Main's last one.
        main.BaseStream.Seek(0, SeekOrigin.End);
        main.Write(script);
    }
}
