using System.Numerics;

namespace Orveline.Engine;

/// <summary>
/// Throws out small pictures that fly, change and fade. It starts anew whenever its object is activated.
/// Sizes and speeds follow the object's own scale, not that of the objects above it.
/// </summary>
public sealed class ParticleSystem : Renderer
{
    private const float BeforeStep = 0.05f;

    private static int s_created;

    private readonly Random _random = new(s_created++);
    private Particle[] _particles = [];
    private float _seconds;
    private float _due;

    /// <summary>Length of a round, in which new particles come.</summary>
    public float Seconds { get; set; } = 1;

    /// <summary>Whether one round follows the other.</summary>
    public bool IsLooping { get; set; }

    public float StartDelay { get; set; }

    /// <summary>So long it seems to have played when it begins: nobody sees how a flame is lit.</summary>
    public float SecondsBefore { get; set; }

    /// <summary>New particles a second.</summary>
    public float Rate { get; set; }

    public IReadOnlyList<ParticleBurst> Bursts { get; set; } = [];

    public int MostParticles { get; set; } = 500;

    public ParticleShape Shape { get; set; } = ParticleShape.Sphere;

    /// <summary>Radius of a ball, disc or ring.</summary>
    public float ShapeRadius { get; set; } = 0.1f;

    /// <summary>How far a cone opens to each side, in degrees.</summary>
    public float ShapeAngle { get; set; } = 25;

    public Vector3 ShapeSize { get; set; } = Vector3.One;

    public FloatRange LifeSeconds { get; set; } = 1;

    public FloatRange Speed { get; set; } = 1;

    public FloatRange Size { get; set; } = 0.1f;

    /// <summary>In degrees.</summary>
    public FloatRange Angle { get; set; }

    /// <summary>In degrees a second.</summary>
    public FloatRange Spin { get; set; }

    /// <summary>Lies over the changing colour; a particle keeps the one that it began with.</summary>
    public Colour StartColour { get; set; } = Colour.White;

    public Gradient? ColourOverLife { get; set; }

    /// <summary>Factor on the size, over the life from 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }

    /// <summary>Pull downwards, in units a second per second; below 0 particles rise.</summary>
    public float Gravity { get; set; }

    /// <summary>Part of its speed that a particle loses in a second, from 0 up.</summary>
    public float Drag { get; set; }

    public ParticleFacing Facing { get; set; }

    /// <summary>With <see cref="ParticleFacing.Way"/>: length of the picture in seconds of flight.</summary>
    public float StretchSeconds { get; set; } = 0.05f;

    /// <summary>
    /// How much nearer to the camera particles are drawn than they fly, looking no larger: so that what
    /// happens at a figure isn't hidden inside it. Not for those that lie on the ground.
    /// </summary>
    public float TowardsCamera { get; set; }

    /// <summary>Whether flying particles move along with the object.</summary>
    public bool IsLocal { get; set; }

    /// <summary>Whether new particles are still to come.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>How many particles fly now.</summary>
    public int Count { get; private set; }

    internal ReadOnlySpan<Particle> Particles => _particles.AsSpan(0, Count);

    /// <summary>Begins anew, without particles.</summary>
    public void Play()
    {
        Clear();
        IsPlaying = true;
        _seconds = -StartDelay;
        _due = 0;
        for (var left = SecondsBefore; left > 0; left -= BeforeStep) Step(BeforeStep);
    }

    /// <summary>No new particles; the flying ones end by themselves.</summary>
    public void Stop() => IsPlaying = false;

    public void Clear() => Count = 0;

    /// <summary>Throws out so many at once.</summary>
    public void Emit(int count)
    {
        count = Math.Min(count, MostParticles - Count);
        if (_particles.Length < Count + count) Array.Resize(ref _particles, Math.Max(16, Math.Min(MostParticles, 2 * (Count + count))));
        for (; count > 0; count--) _particles[Count++] = CreateParticle();
    }

    /// <summary>Place and facing of the flying particles: the object's for local ones, the world's for free ones.</summary>
    internal (Vector3 Position, Quaternion Rotation) Frame =>
        IsLocal ? (Transform.Position, Transform.Rotation) : (Vector3.Zero, Quaternion.Identity);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Play();
    }

    internal static void StepAll(float seconds)
    {
        for (var i = 0; i < Running.Count; i++)
        {
            if (Running[i] is ParticleSystem system) system.Step(seconds);
        }
    }

    private void Step(float seconds)
    {
        Fly(seconds);
        if (IsPlaying) ThrowOut(seconds);
    }

    private void Fly(float seconds)
    {
        var fall = new Vector3(0, -Gravity * seconds, 0);
        var kept = MathF.Max(0, 1 - Drag * seconds);
        for (var i = Count - 1; i >= 0; i--)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = _particles[--Count];
                continue;
            }

            particle.Velocity = (particle.Velocity + fall) * kept;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }

    private void ThrowOut(float seconds)
    {
        var before = _seconds;
        _seconds += seconds;
        if (_seconds < 0) return;

        _due += Rate * MathF.Min(seconds, _seconds);
        var steady = (int)_due;
        _due -= steady;
        Emit(steady);
        foreach (var burst in Bursts)
        {
            // The first moment counts too: a burst at 0 comes with the first step.
            var isDue = burst.Seconds <= _seconds && (burst.Seconds > before || before <= 0 && burst.Seconds <= 0);
            if (isDue) Emit(burst.Count);
        }

        if (_seconds < Seconds) return;
        IsPlaying = IsLooping;
        // Just below 0, so that a burst at 0 comes again.
        _seconds = 0;
    }

    private Particle CreateParticle()
    {
        var (place, way) = PickStart();
        var scale = Transform.LocalScale;
        (place, way) = (place * scale, way * Speed.Pick(_random) * scale);
        if (!IsLocal) (place, way) = (Transform.Position + Vector3.Transform(place, Transform.Rotation), Vector3.Transform(way, Transform.Rotation));

        return new Particle
        {
            Position = place,
            Velocity = way,
            Life = MathF.Max(LifeSeconds.Pick(_random), 0.001f),
            Size = Size.Pick(_random) * MathF.Abs(scale.X),
            Angle = Angle.Pick(_random),
            Spin = Spin.Pick(_random),
            Colour = StartColour,
        };
    }

    /// <summary>Where a particle appears and which way it flies, in the object's space.</summary>
    private (Vector3 Place, Vector3 Way) PickStart()
    {
        switch (Shape)
        {
            case ParticleShape.Sphere:
                var outwards = PickDirection();
                return (outwards * ShapeRadius * MathF.Cbrt(_random.NextSingle()), outwards);
            case ParticleShape.Ring:
                var (sin, cos) = MathF.SinCos(_random.NextSingle() * MathF.Tau);
                return (new Vector3(cos, 0, sin) * ShapeRadius, new Vector3(cos, 0, sin));
            case ParticleShape.Cone:
                var (up, across) = MathF.SinCos(_random.NextSingle() * MathF.Tau);
                var outness = MathF.Sqrt(_random.NextSingle());
                var (spread, forward) = MathF.SinCos(ShapeAngle * outness * MathF.PI / 180);
                return (new Vector3(across, up, 0) * ShapeRadius * outness, new Vector3(across * spread, up * spread, forward));
            case ParticleShape.Box:
                var inside = new Vector3(_random.NextSingle(), _random.NextSingle(), _random.NextSingle()) - new Vector3(0.5f);
                return (inside * ShapeSize, Vector3.UnitZ);
            default:
                return (Vector3.Zero, Vector3.UnitZ);
        }
    }

    private Vector3 PickDirection()
    {
        var height = _random.NextSingle() * 2 - 1;
        var (sin, cos) = MathF.SinCos(_random.NextSingle() * MathF.Tau);
        var width = MathF.Sqrt(1 - height * height);
        return new Vector3(cos * width, height, sin * width);
    }
}

/// <summary>One flying picture.</summary>
internal struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public float Age;
    public float Life;
    public float Size;
    public float Angle;
    public float Spin;
    public Colour Colour;
}
