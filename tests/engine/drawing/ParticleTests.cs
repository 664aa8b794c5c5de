/*
 * Steps a headless game through frames of known length and checks how many particles live, how
 * large and fast they are, and what area of quads is painted for them. Time moves when a test
 * calls Play, so a count belongs to the frame just played. The burst tests share CountsEachTenth,
 * and the painting test fills a QuadBuffer itself and sums the areas of its quads.
 */
using System.Numerics;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Drawing;

public sealed class ParticleTests
{
    /// <summary>
    /// A particle ages from the frame that throws it out. The first ten appear at 0.101 s, are 0.7
    /// s old in the eighth frame and past 0.75 s in the ninth, which leaves the five that came at
    /// 0.501 s. Those go in the thirteenth.
    /// </summary>
    [Fact]
    public void ABurstComesAtOnceFliesAndEnds()
    {
        using var game = new HeadlessGame();
        var system = Add(new ParticleSystem { Bursts = [new ParticleBurst(0, 10), new ParticleBurst(0.5f, 5)], LifeSeconds = 0.75f });

        Assert.Equal([10, 10, 10, 10, 15, 15, 15, 15, 5, 5, 5, 5, 0, 0], CountsEachTenth(game, system, 14));
        Assert.False(system.IsPlaying);
    }

    [Fact]
    public void ALoopingSystemBurstsEachRoundAndKeepsToItsLimit()
    {
        using var game = new HeadlessGame();
        // The clock passes 0.3 s in the third frame, and the new round's burst shows in the
        // fourth. The third burst would make twelve and is cut to ten.
        var system = Add(new ParticleSystem { IsLooping = true, Seconds = 0.3f, Bursts = [new ParticleBurst(0, 4)], LifeSeconds = 9, MostParticles = 10 });

        Assert.Equal([4, 4, 4, 8, 8, 8, 10], CountsEachTenth(game, system, 7));
        system.Stop();
        Assert.Equal([10, 10], CountsEachTenth(game, system, 2));
    }

    /// <summary>The program was halted: a flame burns on as if nothing had been.</summary>
    [Fact]
    public void ALongFrameThrowsOutNoMoreThanAShortOne()
    {
        using var game = new HeadlessGame();
        var system = Add(new ParticleSystem { IsLooping = true, Rate = 10, LifeSeconds = 0.5f });
        game.Play(frames: 30);

        game.Play(secondsEach: 20);

        // At 10 a second and half a second of life about five are alive. Making up for the whole
        // 20 seconds would throw out 200.
        Assert.InRange(system.Count, 1, 6);
    }

    [Fact]
    public void SwitchingTheObjectOnBeginsAnew()
    {
        using var game = new HeadlessGame();
        var system = Add(new ParticleSystem { Rate = 10, LifeSeconds = 9 });
        game.Play(frames: 5, secondsEach: 0.1f);

        system.Object.SetActive(false);
        game.Play(frames: 3, secondsEach: 0.1f);
        system.Object.SetActive(true);

        // No frame is played after switching on, so the zero shows that the old particles went at
        // once.
        Assert.Equal((0, true), (system.Count, system.IsPlaying));
    }

    [Fact]
    public void OnlyTheOwnScaleEnlargesParticles()
    {
        using var game = new HeadlessGame();
        var above = new SceneObject("above");
        above.Transform.LocalScale = new Vector3(10);
        var system = new SceneObject("effect", above).Add(new ParticleSystem { Shape = ParticleShape.Point, Speed = 2, Size = 0.5f });
        system.Transform.LocalScale = new Vector3(3);

        system.Emit(1);
        game.Play(secondsEach: 0.1f);

        var particle = system.Particles[0];
        // 0.5 times the own scale of 3. With the parent's 10 it would be 15.
        Assert.Equal(1.5f, particle.Size);
        Assert.Equal(0.6f, particle.Position.Z, 0.001f); // forward, three times as fast
    }

    /// <summary>Seen from the origin, forward. A round picture fills 0.79 of its square.</summary>
    [Theory]
    [InlineData(0, 5, "FFFFFF", 0.8f, 0.9f)]
    [InlineData(0, 90, "FFFFFF", 1, 1)] // small: one quad
    [InlineData(0, 5, "FFFFFF00", 0, 0)]
    [InlineData(0, -5, "FFFFFF", 0, 0)]
    [InlineData(20, 5, "FFFFFF", 0, 0)]
    public void OnlyWhatCanBeSeenIsPainted(float x, float z, string colour, float least, float most)
    {
        using var game = new HeadlessGame();
        var disc = new Texture("disc", 32, 32, new byte[32 * 32 * 4]);
        for (var i = 0; i < 32 * 32; i++) disc.Pixels[4 * i + 3] = (byte)(new Vector2(i % 32 - 15.5f, i / 32 - 15.5f).Length() < 16 ? 255 : 0);
        var system = Add(new ParticleSystem { Shape = ParticleShape.Point, Speed = 0, Size = 1, StartColour = Colour.Parse(colour), SharedMaterials = [new Material("unlit") { MainTexture = disc }] });
        system.Transform.Position = new Vector3(x, 0, z);
        system.Emit(1);
        var quads = new QuadBuffer();

        ParticleQuads.Add(system, new SceneObject("camera").Add(new Camera()).ViewOf(new Vector2(16, 9)), quads);

        Assert.InRange(quads.Corners.ToArray().Chunk(4).Sum(AreaOf), least, most + 1e-4f);
    }

    /// <summary>
    /// Half the cross product of the diagonals is the area of a flat quad, provided its corners run
    /// around it in order. A unit square gives 2 / 2 = 1.
    /// </summary>
    private static float AreaOf(QuadCorner[] quad) =>
        Vector3.Cross(quad[2].Position - quad[0].Position, quad[3].Position - quad[1].Position).Length() / 2;

    private static ParticleSystem Add(ParticleSystem system) => new SceneObject("effect").Add(system);

    private static IEnumerable<int> CountsEachTenth(HeadlessGame game, ParticleSystem system, int count)
    {
        var counts = new List<int>();
        for (var i = 0; i < count; i++)
        {
            // A little less, so that sums don't fall on either side of the marks by chance.
            game.Play(secondsEach: i == 0 ? 0.101f : 0.1f);
            counts.Add(system.Count);
        }

        return counts;
    }
}
