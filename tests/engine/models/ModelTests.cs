/*
 * Writes small model files, loads them and checks the objects, joints, clips and templates that
 * come from them. LoadHero saves hero.glb into the game's folder, adds that folder to Assets and
 * loads the model from there, after which templates can find it by name as well. Broken files go
 * to Model.Load as bytes or through a package; the expected error is announced to the game before
 * they are loaded, and loading still gives a model.
 */
using System.Numerics;
using System.Text;
using Orveline.Content.Models;
using Orveline.Content.Models.Heroes;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Models;

public sealed class ModelTests
{
    [Fact]
    public void AModelFileBecomesNamedNodesThatBendTheMesh()
    {
        using var game = new HeadlessGame();
        var hero = LoadHero(game).CreateObject("hero");
        var body = hero.Child("body")!.Get<SkinnedRenderer>()!;

        // The file says left is +x; seen along +z, our left is −x.
        Assert.Equal(new Vector3(-1, 2, 3), hero.Child("hurt")!.Transform.Position);
        Assert.Equal(("body", "figure"), (body.SharedMaterials[0].Name, body.SharedMaterials[0].Shader.Name));
        // Bind poses and joints belong together by index, which the loop below relies on.
        Assert.Equal(body.Mesh!.BindPoses.Count, body.Joints.Count);
        // At rest the joints leave every corner where it is.
        for (var i = 0; i < body.Joints.Count; i++)
        {
            // The bind pose takes a corner into the space of its joint and the joint's world
            // matrix brings it back, so at rest the two cancel out. With System.Numerics the left
            // matrix acts first, so the order matters.
            var moved = Vector3.Transform(Vector3.One, body.Mesh.BindPoses[i] * body.Joints[i].WorldMatrix);
            Assert.True(Vector3.Distance(moved, Vector3.One) < 0.001f, $"{body.Joints[i].Object.Name}: {moved}");
        }

        var weapon = hero.GetAllInChildren<Transform>().First(node => node.Object.Name == Joint.Weapon.NodeName());
        // Kept before the clip starts, for only the difference shows that the clip moves the
        // joint.
        var before = weapon.Position;
        Assert.True(hero.Get<ClipPlayer>()!.Play("attack"));
        game.Play(frames: 10);
        Assert.True(Vector3.Distance(before, weapon.Position) > 0.05f);
    }

    [Fact]
    public void ATemplateIncludesAModelAndSaysHowItsClipsPlay()
    {
        using var game = new HeadlessGame();
        // The result isn't needed, but without this call the include below would find no hero.glb.
        LoadHero(game);
        // The template's entries are laid over the included model. The state named attack gains a
        // fade and an event but keeps the model's clip, children adds a node, and change alters
        // one that the model brought along.
        var template = Template.Parse("roles/knight.json", """
            {
              "include": "hero.glb",
              "ClipPlayer": { "States": [{ "Name": "attack", "FadeSeconds": 0.2, "Events": [{ "Seconds": 0.4, "Name": "OnHit", "Text": "1" }] }] },
              "children": [{ "name": "headPos", "position": [0, 1.5, 0] }],
              "change": { "body": { "layer": 8 } }
            }
            """);

        var hero = template.Create();
        // The checks look at a copy of the created object, so the settings have to survive copying
        // too.
        var copy = hero.Copy();
        var attack = copy.Get<ClipPlayer>()!.Find("attack")!;

        Assert.Equal((0.2f, new ClipEvent(0.4f, "OnHit", "1")), (attack.FadeSeconds, attack.Events[0]));
        // Shows that the state still has the clip from the model, as the template names none.
        Assert.True(attack.Clip!.Seconds > 0.5f);
        Assert.Equal(8, copy.Child("body")!.Layer);
        Assert.NotNull(copy.Child("headPos"));
        // The copy's mesh follows the copy's joints.
        Assert.All(copy.Child("body")!.Get<SkinnedRenderer>()!.Joints, joint => Assert.StartsWith(copy.Path, joint.Object.Path));
    }

    [Fact]
    public void ABrokenFileIsReportedAndShowsAPlaceholder()
    {
        using var game = new HeadlessGame();
        game.ExpectError("models/hero.glb: not a readable model");

        // Three bytes are too short even for the header, yet Load returns a model that can be
        // created.
        var model = Model.Load("models/hero.glb", [1, 2, 3]);

        Assert.Same(Shader.Placeholder, model.CreateObject("hero").GetInChildren<ModelRenderer>()!.SharedMaterials[0].Shader);
    }

    [Theory]
    [InlineData("deep", "more than 200 nodes within each other")]
    [InlineData("empty", "2000000000 values without data")]
    public void AFewWordsCanNeitherFillTheMemoryNorEndTheGame(string file, string error)
    {
        using var game = new HeadlessGame();
        game.ExpectError(error);
        // Node 0 holds node 1, node 1 holds node 2 and so on to node 99,999, which holds the empty
        // one added at the end. Following such a chain by recursion could overflow the stack,
        // which no catch can stop.
        var nodes = Enumerable.Range(1, 100_000).Select(child => $$"""{ "children": [{{child}}] }""");
        var json = Encoding.UTF8.GetBytes(file == "deep"
            ? $$"""{ "asset": { "version": "2.0" }, "scenes": [{ "nodes": [0] }], "nodes": [{{string.Join(',', nodes)}}, {}] }"""
            : """{ "asset": { "version": "2.0" }, "accessors": [{ "componentType": 5126, "count": 2000000000, "type": "VEC4" }] }""");
        // A GLB begins with 12 bytes: the mark, version 2 and the length of the whole file. Then
        // come 8 bytes with the length and kind of the JSON chunk, hence 20 + json.Length.
        byte[] glb = [.. "glTF"u8, .. BitConverter.GetBytes(2), .. BitConverter.GetBytes(20 + json.Length), .. BitConverter.GetBytes(json.Length), .. "JSON"u8, .. json];

        // The result doesn't matter; Load has to return and report. Two billion values of four
        // numbers each would need memory for eight billion numbers.
        Model.Load("model.glb", glb);
    }

    [Fact]
    public void APackageOpenedBesideTheGameGivesItsModelsAndReportsBrokenOnes()
    {
        using var game = new HeadlessGame();
        LoadHero(game);
        var writer = new PackageWriter("heroes", []);
        writer.Add("models/good.glb", File.ReadAllBytes(Path.Combine(game.Folder, "hero.glb")));
        writer.Add("models/broken.glb", [1, 2, 3]);
        var file = Path.Combine(game.Folder, "heroes.ab");
        File.WriteAllBytes(file, writer.ToBytes());
        var request = Package.OpenLater(file);
        // The package opens in the course of frames, so the game has to run until the request is
        // done.
        game.PlayUntil(() => request.IsDone);

        // Within its package an asset is found by its bare name. Assets knows the same object by
        // its full path, as checked below.
        var good = (Model)request.Package!.Load("good")!;
        Assert.Contains(good.Nodes, node => node.Mesh != null);
        Assert.Same(good, Assets.Load<Model>("models/good.glb"));

        // The broken model didn't keep the package from opening; its error comes when it is
        // loaded.
        game.ExpectError("models/broken.glb: ");
        Assert.Same(Shader.Placeholder, ((Model)request.Package.Load("broken")!).Nodes[0].Material!.Shader);

        // Once unloaded, the model is forgotten, and the package, still open, reads it anew as
        // another object.
        Assets.Unload(good);
        Assert.NotSame(good, request.Package.Load("good"));
    }

    private static Model LoadHero(HeadlessGame game)
    {
        var mesh = new MeshBuilder().Paint(new Paint(0x3F6FB5, Surface.Body)).On(Joint.Torso).Ball(0.3, 8, 6).Build();
        // Besides the mesh, the file gets a node at (1, 2, 3), which the first test expects
        // mirrored at x = −1, and the knight's clips, attack among them.
        new ModelFile(mesh, [("hurt", new Vector3(1, 2, 3))], HeroClips.Of(Job.Knight)).Save(Path.Combine(game.Folder, "hero.glb"));
        Assets.AddFolder(game.Folder);
        return Assets.Load<Model>("hero.glb");
    }
}
