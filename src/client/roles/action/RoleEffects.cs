namespace Orveline.Client;

/// <summary>
/// The effects that a role has started. Some can't be seen together: a new one hides those that it excludes, or is
/// hidden by one that excludes it, and what was hidden comes back when nothing hides it any more.
/// </summary>
internal sealed class RoleEffects
{
    // The same effect is played again by others: then it is no longer this role's.
    private readonly List<(Effect Effect, int Play)> _plays = [];

    public List<Effect> running
    {
        get
        {
            _plays.RemoveAll(static play => play.Effect.isRecyle || play.Effect.playNumber != play.Play);
            return _plays.ConvertAll(static play => play.Effect);
        }
    }

    public void add(Effect? effect)
    {
        if (effect == null) return;

        _plays.Add((effect, effect.playNumber));
        var others = running;
        if (others.Any(other => isVisible(other) && excludes(other, effect))) effect.gameObject?.SetActive(false);
        foreach (var other in others.Where(other => other != effect && isVisible(other) && excludes(effect, other))) other.gameObject!.SetActive(false);
    }

    /// <summary>Adds what a role does at the end of an effect to what the caller wants then.</summary>
    public Action<Effect> whenEnded(Action<Effect>? complete) => effect =>
    {
        complete?.Invoke(effect);
        showHidden(effect);
    };

    public bool removeLatest(Predicate<Effect> isMeant)
    {
        if (running.FindLast(isMeant) is not { } effect) return false;

        effect.stop();
        showHidden(effect);
        return true;
    }

    public void clear()
    {
        foreach (var effect in running) effect.stop();
        _plays.Clear();
    }

    private void showHidden(Effect ended)
    {
        var others = running;
        foreach (var hidden in others.Where(other => excludes(ended, other) && !others.Exists(present => excludes(present, other))))
            hidden.gameObject?.SetActive(true);
    }

    private static bool isVisible(Effect effect) => effect.gameObject is { IsActive: true };

    private static bool excludes(Effect effect, Effect other) =>
        other.effectData is { } row && effect.effectData?.excludeType.Contains(row.showType) == true;
}
