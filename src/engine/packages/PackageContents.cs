using System.Text.Json.Serialization;

namespace Orveline.Engine;

/// <summary>The list that lies in each package: what is in it, and which packages it needs beside it.</summary>
/// <param name="Name">the package's own name, as "ui/hall.json"</param>
/// <param name="Dependencies">names of the packages that hold what these files refer to</param>
/// <param name="Files">all files, in the order of their paths</param>
internal sealed record PackageContents(string Name, string[] Dependencies, PackedFile[] Files)
{
    public const string FileName = "package.json";
}

/// <summary>One file of a package.</summary>
/// <param name="Path">its path in the content</param>
/// <param name="Size">its length in bytes</param>
/// <param name="Sha256">its digest in lower-case hexadecimal digits</param>
/// <param name="IsPart">it only serves another file, and is no asset of its own</param>
internal sealed record PackedFile(string Path, int Size, string Sha256,
    [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] bool IsPart = false);

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, WriteIndented = true, NewLine = "\n",
    RespectRequiredConstructorParameters = true, RespectNullableAnnotations = true)]
[JsonSerializable(typeof(PackageContents))]
[JsonSerializable(typeof(Dictionary<string, PackageEntry>))]
internal sealed partial class PackageJson : JsonSerializerContext;
