namespace Orveline.Client.Framework;

/// <summary>A dictionary of dictionaries. Asking for a new first key makes its inner dictionary.</summary>
public sealed class MultiKeyDictionary<K1, K2, V>
    where K1 : notnull
    where K2 : notnull
{
    private readonly Dictionary<K1, Dictionary<K2, V>> _inner = [];

    public Dictionary<K2, V> this[K1 key]
    {
        get
        {
            if (!_inner.TryGetValue(key, out var values)) _inner[key] = values = [];
            return values;
        }
    }

    public bool ContainsKey(K1 key1, K2 key2) => _inner.TryGetValue(key1, out var values) && values.ContainsKey(key2);
}
