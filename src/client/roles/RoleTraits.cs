namespace Orveline.Client;

/// <summary>The jobs or the races of a role: its own, and those that it gains in a match.</summary>
/// <param name="own">never lost</param>
internal sealed class RoleTraits(uint[] own)
{
    // How many grants hold each gained one.
    private readonly Dictionary<uint, uint> _grants = [];

    public uint[] own { get; } = own;

    /// <summary>Its own and the gained ones. Others may hold the list: it is replaced, never changed in place.</summary>
    public uint[] all { get; private set; } = own;

    /// <summary>Another role's, that begins with the same.</summary>
    public RoleTraits copy() => new(own) { all = all };

    /// <summary>Grants one. It stays until it was withdrawn as often as it was granted.</summary>
    public void add(uint value)
    {
        if (!own.Contains(value)) _grants[value] = _grants.GetValueOrDefault(value) + 1;
        if (!all.Contains(value)) all = [.. all, value];
    }

    public void remove(uint value)
    {
        if (own.Contains(value) || !all.Contains(value)) return;
        if (_grants.GetValueOrDefault(value) > 0 && --_grants[value] > 0) return;

        // A role that had nothing else keeps a list of one 0, which is no race and no job.
        all = all.Length == 1 ? [0] : [.. all.Where(id => id != value)];
    }

    /// <summary>Takes the place of all, after a developer has changed the table.</summary>
    public void replace(uint[] values) => all = values;
}
