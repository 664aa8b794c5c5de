using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Shrinks its node, and others if wanted, for a moment at each click; no template of the game uses it.</summary>
public sealed class ButtonDoScale : Component, IPointerClickHandler
{
    private readonly List<Tween> _tweeners = [];

    [Stored]
    private RectTransform[] m_controlObj { get; set; } = [];

    [Stored]
    private Vector3 m_from { get; set; } = Vector3.One;

    [Stored]
    private Vector3 m_to { get; set; } = new(0.85f, 0.85f, 1);

    /// <summary>Seconds for each of the two ways.</summary>
    [Stored]
    private float m_duration { get; set; } = 0.1f;

    private IEnumerable<Transform> scaled => m_controlObj.Prepend(Transform);

    public void OnPointerClick(PointerEvent pointer)
    {
        stop();
        foreach (var target in scaled)
        {
            _tweeners.Add(Tweens.Scale(target, m_to, m_duration).SetEase(Ease.Linear).SetUnscaled()
                .OnComplete(() => _tweeners.Add(Tweens.Scale(target, m_from, m_duration))));
        }
    }

    protected override void OnDisabled() => stop();

    private void stop()
    {
        foreach (var tweener in _tweeners) tweener.Kill();
        _tweeners.Clear();
        foreach (var target in scaled) target.LocalScale = m_from;
    }
}
