using System.Text;

namespace Orveline.Engine;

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
    private static int s_tried;

    /// <summary>The font that decides on the height of lines.</summary>
    internal static FontFace First
    {
        get
        {
            if (Loaded.Count == 0 && !LoadNext()) Loaded.Add(new FontFace());
            return Loaded[0];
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
        // Large fonts with rare characters are only read when one is needed.
        face = First;
        for (var i = 0; i < Loaded.Count || LoadNext(); i++)
        {
            if (!Loaded[i].Has(character)) continue;
            face = Loaded[i];
            break;
        }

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
        s_tried = 0;
        Loaded.Clear();
        FaceOfCharacter.Clear();
        Atlas.Clear();
    }

    /// <summary>Reads the next font that there is; false when all are read.</summary>
    private static bool LoadNext()
    {
        while (s_tried < Wanted.Count)
        {
            if (Load(Wanted[s_tried++]) is not { } face) continue;
            Loaded.Add(face);
            return true;
        }

        return false;
    }

    private static FontFace? Load(FontFile font)
    {
        var path = Folders.Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, font.Name, SearchOption.AllDirectories))
            .FirstOrDefault();
        if (path == null)
        {
            Log.Warning($"font {font.Name} isn't in {string.Join(", ", Folders)}: texts will look plainer");
            return null;
        }

        try
        {
            return new FontFace(font, new MappedFile(path));
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or ArgumentOutOfRangeException)
        {
            Log.Error($"font {path} can't be read: {exception.Message}");
            return null;
        }
    }
}
