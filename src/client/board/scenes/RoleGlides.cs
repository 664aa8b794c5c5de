using System.Numerics;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>Lets roles glide to the places that they have been given, so that the eye can follow.</summary>
internal sealed class RoleGlides
{
    private const float Seconds = 0.18f;

    private readonly Dictionary<Role, Tween> _running = [];

    public void start(Role role, Vector3 from)
    {
        stop(role);
        if (role.transform is not { } model) return;

        var to = model.Position;
        model.Position = from;
        // With another star the role gets another model, and the old one may already belong to somebody else.
        _running[role] = Tweens.Run(model, Seconds, t =>
        {
            if (role.transform == model) model.Position = Vector3.Lerp(from, to, t);
        });
    }

    public void stop(Role role)
    {
        if (_running.Remove(role, out var glide)) glide.Kill();
    }

    public void stopAll()
    {
        foreach (var glide in _running.Values) glide.Kill();
        _running.Clear();
    }
}
