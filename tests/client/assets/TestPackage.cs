using System.Text;
using Orveline.Engine;

namespace Orveline.Client.Tests;

/// <summary>An asset package for a test: its name, what it needs, and its files by path and text.</summary>
public sealed record TestPackage(string Name, string[] Needs, params (string Path, string Text)[] Files)
{
    /// <summary>Writes packages and their catalogue as the content build does.</summary>
    public static void Write(string folder, params TestPackage[] packages)
    {
        foreach (var package in packages) package.WriteFile(folder);
        new PackageCatalog(packages.ToDictionary(package => package.Name, package => new PackageEntry(0, "", package.Needs))).Save(folder + "/ab");
    }

    public void WriteFile(string folder)
    {
        var writer = new PackageWriter(Name, Needs);
        foreach (var (path, text) in Files) writer.Add(path, Encoding.UTF8.GetBytes(text));
        var file = $"{folder}/{Name}.ab";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, writer.ToBytes());
    }
}
