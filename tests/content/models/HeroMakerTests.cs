/*
 * Checks the hero models in two ways: by loading the written files and looking for the parts,
 * names and sizes the game needs, and by comparing the movement in a file with the clip it was
 * made from. MadeHeroes writes all files into one temporary folder, which the tests only read and
 * which is deleted after the last of them. The test of Track needs no file and checks the curve
 * between keys by itself.
 */
using System.Numerics;
using Orveline.Content.Models.Heroes;
using SharpGLTF.Schema2;

namespace Orveline.Content.Tests.Models;

public sealed class HeroMakerTests(HeroMakerTests.MadeHeroes heroes) : IClassFixture<HeroMakerTests.MadeHeroes>
{
    /// <summary>
    /// Compared in sorted order, so the order here is free, but a clip too many or too few fails.
    /// </summary>
    private static readonly string[] _clips = ["idle_1", "run", "jump_1", "jump_2", "jump_3", "jump_4", "attack", "skill_1", "hurt", "born", "death", "win"];

    [Theory]
    [InlineData("", 1300, 2000)] // forty stand on the board
    [InlineData("_fine", 6000, 12000)] // up to three in a panel
    public void EachHeroFileHasWhatTheGameLooksUp(string ending, int leastTriangles, int mostTriangles)
    {
        // Two files for each of 36 heroes, the plain and the fine one. Both runs count the whole
        // folder, so a stray file fails too.
        Assert.Equal(2 * 36, Directory.GetFiles(heroes.Folder).Length);
        foreach (var (race, job) in HeroMaker.All)
        {
            // Loading also checks the file against the standard.
            var model = ModelRoot.Load(Path.Combine(heroes.Folder, HeroMaker.NameOf(race, job) + ending + ".glb"));

            var body = model.LogicalNodes.Single(node => node.Skin != null);
            Assert.Equal("body", body.Name);
            Assert.Equal(8, body.Skin.JointsCount);
            Assert.InRange(body.Mesh.Primitives.Sum(primitive => primitive.GetTriangleIndices().Count()), leastTriangles, mostTriangles);
            // The order counts here, unlike that of the clips.
            Assert.Equal(["body", "matte", "metal", "rim", "team"], body.Mesh.Primitives.Select(primitive => primitive.Material.Name));
            Assert.All(["hurt", "effect", "headPos", "zero"], name => Assert.Contains(model.DefaultScene.VisualChildren, node => node.Name == name));
            Assert.Equal(_clips.Order(), model.LogicalAnimations.Select(clip => clip.Name).Order());
        }
    }

    [Fact]
    public void AFileMovesAsTheClipSays()
    {
        var model = ModelRoot.Load(Path.Combine(heroes.Folder, "hero_orc_knight.glb"));
        var body = model.LogicalNodes.Single(node => node.Skin != null);

        foreach (var clip in HeroClips.Of(Job.Knight))
        {
            var animation = model.LogicalAnimations.Single(animation => animation.Name == clip.Name);
            Assert.Equal(clip.Seconds, animation.Duration, 0.001f);

            // Thirty samples a second with both ends: a clip of 0.5 s is checked at frames 0 to
            // 15.
            for (var frame = 0; frame <= clip.Seconds * 30; frame++)
            {
                var time = frame / 30f;
                var pose = clip.PoseAt(time);
                foreach (var joint in Joints.All)
                {
                    var (node, inverseBind) = body.Skin.GetJoint((int)joint);
                    // Vectors are multiplied from the left, so the inverse bind matrix works
                    // first: it takes a point into the space of the joint, and the moved joint
                    // then carries it to its new place.
                    var written = inverseBind * node.GetWorldMatrix(animation, time);
                    // A point away from the pivot, because a wrong turn about the pivot would
                    // leave the pivot itself in place.
                    var tip = joint.Pivot() + new Vector3(0.1f, 0.4f, 0.1f);
                    Assert.True(
                        Vector3.Distance(Vector3.Transform(tip, written), Vector3.Transform(tip, pose[(int)joint])) < 0.02f,
                        $"{clip.Name} at {time} s, {joint}");
                }
            }
        }
    }

    [Fact]
    public void MovementsRestAtTheirTurnsAndNeverSwingPastAKey()
    {
        // A steep rise to 1 and then almost level to 1.01: a curve that kept its speed at the
        // second key would shoot past the third.
        var track = new Track([(0, Vector3.Zero), (0.1f, Vector3.One), (1, new(1.01f)), (1.2f, Vector3.Zero)], loops: false);

        Assert.Equal(Vector3.One, track.At(0.1f));
        // Hundredths of a second from 0 to the last key at 1.2. The limit lies just above the
        // highest key to allow for rounding.
        Assert.All(Enumerable.Range(0, 121), frame => Assert.InRange(track.At(frame / 100f).X, 0, 1.0101f));
    }

    /// <summary>The files, made once for all tests.</summary>
    public sealed class MadeHeroes : IDisposable
    {
        /// <summary>
        /// Folder already exists here, since property initializers run before the body of a
        /// constructor.
        /// </summary>
        public MadeHeroes() => HeroMaker.Make(Folder);

        public string Folder { get; } = Directory.CreateTempSubdirectory("heroes-").FullName;

        public void Dispose() => Directory.Delete(Folder, recursive: true);
    }
}
