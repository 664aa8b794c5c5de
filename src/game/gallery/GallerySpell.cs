using System.Numerics;
using Orveline.Engine;

namespace Orveline.Game.Gallery;

/// <summary>Carries its object in an arc from one place to another, sets off a burst there, and begins again.</summary>
internal sealed class GallerySpell : Component
{
    private const float Height = 0.8f;
    private const float FlightSeconds = 0.7f;
    private const float PauseSeconds = 0.9f;

    public Vector3 From { get; set; }

    public Vector3 To { get; set; }

    public SceneObject? Burst { get; set; }

    protected override void OnStart() => Fly();

    private void Fly()
    {
        Transform.Position = From;
        Object.Get<ParticleSystem>()!.Play();
        Tweens.Jump(Transform, To, Height, FlightSeconds).OnComplete(Strike);
    }

    private void Strike()
    {
        Object.Get<ParticleSystem>()!.Stop();
        // Switching an effect on starts it anew.
        Burst!.SetActive(false);
        Burst.SetActive(true);
        Tweens.After(Transform, PauseSeconds, Fly);
    }
}
