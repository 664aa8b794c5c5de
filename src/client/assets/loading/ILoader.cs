namespace Orveline.Client;

/// <summary>
/// A way to load one asset. It puts the asset into the asset manager and then calls
/// <see cref="LoaderBase.loadComplete"/> with the load's number, in a later frame if need be. An exception
/// out of <see cref="load"/> ends this one load.
/// </summary>
public interface ILoader
{
    void load(string key, string path);

    /// <summary>Begins beside the game with what will be asked for soon.</summary>
    void readAhead(string key, string path)
    {
    }

    /// <summary>Drops what was begun: it won't be asked for.</summary>
    void clear()
    {
    }
}
