/*
 * Builds the light effects of the gallery's board out of particle systems and one line renderer.
 * AddTo is the way in: it picks heroes by their place in the list and hands them, or just their
 * positions, to one method for each effect. The particle effects all go through Add, which gives
 * them an additive material and a place in the scene. What has to change over time is left to
 * components attached here, GallerySpell and GalleryLightning, which receive the objects they work
 * on. Nothing is kept between calls, apart from the shared colours and curves.
 */
using System.Numerics;
using Orveline.Engine;

namespace Orveline.Game.Gallery;

/// <summary>The light on the gallery's board: a candle, a spell on its way, sparks, a magic ring, lightning.</summary>
internal static class GalleryEffects
{
    private static readonly Colour Flame = Colour.Parse("FF9A3C");
    private static readonly Colour Arcane = Colour.Parse("5ACDFF");
    /// <summary>
    /// Keeps the start colour for the first 60% of a particle's life, then fades it to nothing.
    /// </summary>
    private static readonly Gradient FadeOut = new((0, Colour.White), (0.6f, Colour.White), (1, Colour.White.WithAlpha(0)));
    private static readonly Curve Shrink = new((0, 1), (1, 0));

    /// <summary>
    /// The heroes must already stand in their places, because the spell, the sparks and the ring
    /// read positions once, here. The highest index used is 30, so the list needs at least 31
    /// entries, and another order moves the effects to other heroes.
    /// </summary>
    internal static void AddTo(SceneObject stage, IReadOnlyList<SceneObject> heroes)
    {
        AddCandle(stage, new Vector3(-5.85f, 0.95f, 3.75f));
        AddSpell(stage, heroes[9].Transform.Position, heroes[18].Transform.Position);
        AddSparks(stage, heroes[21].Transform.Position + new Vector3(0.3f, 0.7f, -0.4f));
        AddRing(heroes[4]);
        AddLightning(heroes[14], heroes[30]);
    }

    private static void AddCandle(SceneObject stage, Vector3 place)
    {
        // A wide and a narrow glow that breathe a little, and a spark now and then.
        Add(stage, "candle glow", place, "fx-glow", new ParticleSystem
        {
            IsLooping = true,
            Rate = 6,
            Shape = ParticleShape.Point,
            Speed = 0,
            LifeSeconds = 1,
            Size = new FloatRange(2.6f, 3.2f),
            StartColour = Flame.WithAlpha(0.09f),
            ColourOverLife = new Gradient((0, Colour.White.WithAlpha(0)), (0.5f, Colour.White), (1, Colour.White.WithAlpha(0))),
        });
        // At 14 a second, each living half a second, about 7 flames overlap. That is why each one
        // has an alpha of only 0.25: additive light sums up.
        Add(stage, "candle flame", place + new Vector3(0, 0.05f, -0.1f), "fx-flame", new ParticleSystem
        {
            IsLooping = true,
            Rate = 14,
            Shape = ParticleShape.Point,
            Speed = 0,
            LifeSeconds = 0.5f,
            Size = new FloatRange(0.42f, 0.55f),
            Angle = new FloatRange(-5, 5),
            StartColour = Colour.Parse("FFC060").WithAlpha(0.25f),
            ColourOverLife = new Gradient((0, Colour.White.WithAlpha(0)), (0.4f, Colour.White), (1, Colour.White.WithAlpha(0))),
        });
        // Negative gravity makes the sparks rise.
        Add(stage, "candle sparks", place, "fx-glow", new ParticleSystem
        {
            IsLooping = true,
            Rate = 1.5f,
            Speed = new FloatRange(0.1f, 0.3f),
            LifeSeconds = new FloatRange(1, 2),
            Gravity = -0.25f,
            Size = new FloatRange(0.03f, 0.06f),
            StartColour = Flame,
            SizeOverLife = Shrink,
        });
    }

    /// <summary>A bolt of magic flies from one to the other, again and again, and bursts there.</summary>
    private static void AddSpell(SceneObject stage, Vector3 from, Vector3 to)
    {
        // Lifts both ends of the flight from the hero's position on the ground to the height of
        // the chest.
        var chest = new Vector3(0, 0.75f, 0);
        var bolt = Add(stage, "spell", from + chest, "fx-glow", new ParticleSystem
        {
            IsLooping = true,
            Rate = 90,
            Shape = ParticleShape.Sphere,
            ShapeRadius = 0.05f,
            Speed = new FloatRange(0, 0.25f),
            LifeSeconds = new FloatRange(0.25f, 0.5f),
            Size = new FloatRange(0.16f, 0.34f),
            StartColour = Arcane.WithAlpha(0.7f),
            SizeOverLife = Shrink,
        });
        var burst = Add(stage, "spell burst", to + chest, "fx-spark", new ParticleSystem
        {
            Bursts = [new ParticleBurst(0, 26)],
            Speed = new FloatRange(0.8f, 2.6f),
            Drag = 2,
            LifeSeconds = new FloatRange(0.3f, 0.8f),
            Size = new FloatRange(0.15f, 0.45f),
            Spin = new FloatRange(-180, 180),
            StartColour = Colour.Parse("A8ECFF"),
            SizeOverLife = Shrink,
        });
        // A child of the burst, so that switching the burst's object off or on takes the flash
        // with it.
        Add(burst.Object, "flash", to + chest, "fx-glow", new ParticleSystem
        {
            Bursts = [new ParticleBurst(0, 3)],
            Shape = ParticleShape.Point,
            Speed = 0,
            LifeSeconds = new FloatRange(0.2f, 0.5f),
            Size = new FloatRange(1.2f, 2),
            StartColour = Arcane.WithAlpha(0.8f),
            ColourOverLife = new Gradient((0, Colour.White), (1, Colour.White.WithAlpha(0))),
        });
        // Neither burst nor flash loops, and they must not go off at the start, so they stay
        // inactive and GallerySpell gets their object.
        burst.Object.SetActive(false);
        bolt.Object.Add(new GallerySpell { From = from + chest, To = to + chest, Burst = burst.Object });
    }

    /// <summary>
    /// One round lasts 1.1 seconds. The second burst comes at 0.18 and its sparks live 0.6 at most,
    /// so all are gone by 0.78 and a short pause follows before the next round.
    /// </summary>
    private static void AddSparks(SceneObject stage, Vector3 place) => Add(stage, "sparks", place, "fx-streak", new ParticleSystem
    {
        IsLooping = true,
        Seconds = 1.1f,
        Bursts = [new ParticleBurst(0, 18), new ParticleBurst(0.18f, 10)],
        Speed = new FloatRange(1.2f, 3),
        Gravity = 5,
        LifeSeconds = new FloatRange(0.25f, 0.6f),
        Size = new FloatRange(0.04f, 0.08f),
        Facing = ParticleFacing.Way,
        StretchSeconds = 0.08f,
        StartColour = Colour.Parse("FFC050"),
        ColourOverLife = FadeOut,
    });

    /// <summary>Rings of light that spread over the ground, and motes that rise from them.</summary>
    private static void AddRing(SceneObject hero)
    {
        // A new ring comes every 0.7 seconds and lives 1.4, so about two are visible at once, each
        // growing from 0.77 to 1.7 wide.
        Add(hero, "ring", hero.Transform.Position + new Vector3(0, 0.02f, 0), "fx-ring", new ParticleSystem
        {
            IsLooping = true,
            Rate = 1.4f,
            Shape = ParticleShape.Point,
            Speed = 0,
            LifeSeconds = 1.4f,
            Size = 1.7f,
            Facing = ParticleFacing.Ground,
            StartColour = Colour.Parse("FFD870").WithAlpha(0.8f),
            SizeOverLife = new Curve((0, 0.45f), (1, 1)),
            ColourOverLife = new Gradient((0, Colour.White.WithAlpha(0)), (0.25f, Colour.White), (1, Colour.White.WithAlpha(0))),
        });
        // The motes start without speed; only the negative gravity lifts them.
        Add(hero, "motes", hero.Transform.Position, "fx-star", new ParticleSystem
        {
            IsLooping = true,
            Rate = 12,
            Shape = ParticleShape.Ring,
            ShapeRadius = 0.45f,
            Speed = 0,
            Gravity = -0.9f,
            LifeSeconds = new FloatRange(0.8f, 1.4f),
            Size = new FloatRange(0.07f, 0.15f),
            Spin = new FloatRange(-90, 90),
            StartColour = Colour.Parse("FFE48A"),
            ColourOverLife = FadeOut,
        });
    }

    private static void AddLightning(SceneObject from, SceneObject to)
    {
        var light = new Material("additive") { MainTexture = Assets.Load<Texture>("pictures/fx-glow.png") };
        // Only the column through the glow's middle: soft to the sides, even along the line.
        light.SetTextureScale("_MainTex", new Vector2(0, 1));
        // With a scale of 0 across, every point of the line reads 0 * u + 0.5, the middle column.
        light.SetTextureOffset("_MainTex", new Vector2(0.5f, 0));

        var line = new SceneObject("lightning", from.Parent).Add(new LineRenderer
        {
            StartWidth = 0.3f,
            EndWidth = 0.2f,
            Colours = new Gradient((0, Colour.Parse("E4DCFF")), (1, Colour.Parse("A08CFF"))),
            SharedMaterials = [light],
        });
        // The line has no points yet. GalleryLightning gets the transforms rather than fixed
        // positions, unlike the spell.
        line.Object.Add(new GalleryLightning { Line = line, From = from.Transform, To = to.Transform });
    }

    /// <summary>
    /// Completes the given particle system and hangs it under the parent in an object of its own.
    /// The place is in the world, not relative to the parent: AddRing passes the hero's own
    /// position although the hero is the parent.
    /// </summary>
    private static ParticleSystem Add(SceneObject parent, string name, Vector3 place, string picture, ParticleSystem particles)
    {
        particles.TowardsCamera = 0.8f;
        // Each effect has its own material, so changing one leaves the others as they are.
        particles.SharedMaterials = [new Material("additive") { MainTexture = Assets.Load<Texture>($"pictures/{picture}.png") }];
        var effect = new SceneObject(name, parent);
        effect.Transform.Position = place;
        return effect.Add(particles);
    }
}
