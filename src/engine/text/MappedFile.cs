using System.IO.MemoryMappedFiles;

namespace Orveline.Engine;

/// <summary>
/// A file whose bytes the system fetches when they are read, and may forget again. For large ones of which little is used.
/// It stays open as long as the program runs.
/// </summary>
internal sealed unsafe class MappedFile
{
    private readonly MemoryMappedViewAccessor _view;
    private readonly byte* _start;
    private readonly int _length;

    internal MappedFile(string path)
    {
        _length = checked((int)new FileInfo(path).Length);
        using var file = MemoryMappedFile.CreateFromFile(path, FileMode.Open, null, 0, MemoryMappedFileAccess.Read);
        _view = file.CreateViewAccessor(0, _length, MemoryMappedFileAccess.Read);
        _view.SafeMemoryMappedViewHandle.AcquirePointer(ref _start);
    }

    internal ReadOnlySpan<byte> Bytes => new(_start, _length);
}
