using System.Text;
using Orveline.Protocol;

namespace Orveline.Client;

/// <summary>Reads packed answers of web services.</summary>
public static class ZipHelper
{
    /// <summary>The text of a gzip stream, read to its end. The stream is closed afterwards.</summary>
    public static string DecompressHtmlByStr(Stream stream)
    {
        using var reader = new StreamReader(new MemoryStream(GZipUtils.Decompress(stream)), Encoding.UTF8);
        return reader.ReadToEnd();
    }
}
