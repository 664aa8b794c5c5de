namespace Orveline.Engine;

/// <summary>Reads a whole file beside the game, above all one of <see cref="Device.PackagedFolder"/>.</summary>
public sealed class FileRequest : DataRequest
{
    private FileRequest(string path) => Start(path, () => Bytes = File.ReadAllBytes(path));

    /// <summary>A file that comes with the program, by its name below the packaged folder.</summary>
    public static FileRequest Packaged(string name) => new(SafePath.Resolve(Device.Current.PackagedFolder, name));

    /// <summary>A file by its full path, which must not come from outside unchecked.</summary>
    public static FileRequest Read(string path) => new(path);
}
