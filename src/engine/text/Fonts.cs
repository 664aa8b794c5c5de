using System.Text;

namespace Orveline.Engine.UI;

/// <summary>
/// The fonts of the interface. Each character comes from the first font that has it. The game names the
/// font files and the folders that may hold them; a missing one is logged and left out.
/// </summary>
public static class Fonts
{
    private static readonly List<string> Folders = [];
    private static readonly List<FontFile> Wanted = [];
    private static readonly List<FontFace> Loaded = [];
    private static readonly Dictionary<Rune, FontFace> FaceOfCharacter = [];

    /// <summary>The font that decides on the height of lines.</summary>
    internal static FontFace First => Faces[0];

    private static List<FontFace> Faces
    {
        get
        {
            if (Loaded.Count == 0) Load();
            return Loaded;
        }
    }

    /// <summary>Adds a folder that font files are looked for in, with all folders below it.</summary>
    public static void AddFolder(string path)
    {
        Folders.Add(path);
        Forget();
    }

    /// <summary>Sets the fonts to use, the preferred one first.</summary>
    public static void Use(params FontFile[] fonts)
    {
        Wanted.Clear();
        Wanted.AddRange(fonts);
        Forget();
    }

    internal static FontFace FaceOf(Rune character)
    {
        if (FaceOfCharacter.TryGetValue(character, out var face)) return face;
        face = Faces.Find(candidate => candidate.Has(character)) ?? Faces[0];
        return FaceOfCharacter[character] = face;
    }

    /// <summary>How far the pen goes on after a character at a font size.</summary>
    internal static float AdvanceOf(Rune character, float fontSize)
    {
        var face = FaceOf(character);
        return face.AdvanceOf(character) * SizeIn(face, fontSize);
    }

    /// <summary>The size at which a font is drawn beside the others.</summary>
    internal static float SizeIn(FontFace face, float fontSize) => fontSize < face.Settings.GrowsBelow ? fontSize + 1 : fontSize;

    private static void Forget()
    {
        Loaded.Clear();
        FaceOfCharacter.Clear();
        GlyphCache.Clear();
    }

    private static void Load()
    {
        foreach (var font in Wanted)
        {
            var path = Folders.Where(Directory.Exists)
                .SelectMany(folder => Directory.EnumerateFiles(folder, font.Name, SearchOption.AllDirectories))
                .FirstOrDefault();
            if (path == null)
            {
                Log.Warning($"font {font.Name} isn't in {string.Join(", ", Folders)}; texts will look plainer");
                continue;
            }

            try
            {
                Loaded.Add(new FontFace(font, File.ReadAllBytes(path)));
            }
            catch (Exception exception) when (exception is IOException or InvalidDataException or ArgumentOutOfRangeException)
            {
                Log.Error($"font {path} can't be read: {exception.Message}");
            }
        }

        if (Loaded.Count == 0) Loaded.Add(new FontFace());
    }
}
