using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Plays the particles below it at a depth of their own, and hides them after a while; no template of the game uses it.</summary>
public sealed class ParticleRenderDepth : Component
{
    public int sorder { get; set; }

    /// <summary>Never hidden.</summary>
    public bool isLoop { get; set; }

    /// <summary>In seconds.</summary>
    public float time { get; set; } = 1;

    protected override void OnCreated()
    {
        foreach (var part in Object.GetAllInChildren<Renderer>(includesInactive: true).Where(part => part.Object != Object))
        {
            part.SortingOrder = sorder;
            (part as ParticleSystem)?.Play();
        }
    }

    protected override void OnEnabled()
    {
        if (!isLoop) Timmer.instance.addDelayCallBack(time == 0 ? 1 : time, hide, null);
    }

    protected override void OnDisabled() => Timmer.instance.removeDelayCallBack(hide);

    private void hide(object? value) => Object.SetActive(false);
}
