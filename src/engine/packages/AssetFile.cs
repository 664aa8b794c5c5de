using System.Text;

namespace Orveline.Engine;

/// <summary>A file of the content on its way to become an asset.</summary>
public sealed class AssetFile(string path, byte[] bytes, Func<string, byte[]?> readOther)
{
    /// <summary>Its path in the content, as "models/fox-mage.glb".</summary>
    public string Path { get; } = path;

    /// <summary>The file's name up to its first dot.</summary>
    public string Name => Assets.NameOf(Path);

    public byte[] Bytes { get; } = bytes;

    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>A file that belongs to this one, by its name in the same folder; null when there is none.</summary>
    public byte[]? ReadBeside(string name) => readOther(Path[..(Path.LastIndexOf('/') + 1)] + name);
}
