using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// A picture that can be drawn. It keeps its pixels (RGBA, top row first) and goes to the graphics
/// card when it is first drawn, so that it can be made on any thread and without a window.
/// </summary>
public sealed class Texture : IUnloadable
{
    private static readonly byte[] PngSignature = [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A];

    // None before somebody asks for them, and none after they went to the card while the file still has them.
    private byte[]? _pixels;
    private PackedPixels? _file;
    private Texture2D _onCard;
    private CardMemory? _memory;
    private RenderPicture? _surface;
    private CardMemory? _surfaceMemory;
    private PictureOutline? _outline;
    private bool _isStale = true;
    private bool _repeats;
    private bool _hasMipmaps;
    private (int Top, int Bottom) _changedRows;

    public Texture(string name, int width, int height, byte[] pixels)
    {
        if (pixels.Length != width * height * 4)
            throw new ArgumentException($"{name}: {pixels.Length} bytes, {width * height * 4} expected for {width} x {height}");
        (Name, Width, Height, _pixels) = (name, width, height, pixels);
    }

    private Texture(string name, int width, int height, PackedPixels? file) =>
        (Name, Width, Height, _file) = (name, width, height, file);

    public string Name { get; }

    public int Width { get; }

    public int Height { get; }

    /// <summary>The pixels themselves; call <see cref="Apply"/> after writing into them.</summary>
    public byte[] Pixels => _pixels ??= _file?.Unpack() ?? new byte[Width * Height * 4];

    /// <summary>Whether the picture repeats beyond its edges instead of holding the edge's colour.</summary>
    public bool Repeats
    {
        get => _repeats;
        set
        {
            if (_repeats == value) return;
            _repeats = value;
            _isStale = true;
        }
    }

    /// <summary>Whether smaller copies are made for drawing it small without flicker.</summary>
    public bool HasMipmaps
    {
        get => _hasMipmaps;
        set
        {
            if (_hasMipmaps == value) return;
            _hasMipmaps = value;
            _isStale = true;
        }
    }

    /// <summary>The loaded picture file (PNG or JPEG), or a visible placeholder when it is broken.</summary>
    /// <param name="unpacksLater">
    /// Whether the pixels may be unpacked beside the game, which takes long: who wants them waits until they are there.
    /// </param>
    public static Texture Load(string name, ReadOnlySpan<byte> file, bool unpacksLater = false)
    {
        // Only of these files the size is known at once.
        if (unpacksLater && file.Length > 24 && file.StartsWith(PngSignature))
        {
            var (width, height) = (BinaryPrimitives.ReadInt32BigEndian(file[16..]), BinaryPrimitives.ReadInt32BigEndian(file[20..]));
            var content = file.ToArray();
            return new Texture(name, width, height, new PackedPixels(() => Unpack(name, width, height, content)));
        }

        try
        {
            return Decode(name, file);
        }
        catch (InvalidDataException exception)
        {
            Log.Error(exception.Message);
            return Placeholder(name);
        }
    }

    /// <summary>A clear one, to be drawn into. It has pixels here only when somebody asks for them.</summary>
    public static Texture Blank(string name, int width, int height) => new(name, width, height, file: null);

    private static byte[] Squares(int width, int height)
    {
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < width * height; i++)
        {
            var isLit = (i % width / 4 + i / width / 4) % 2 == 0;
            (pixels[4 * i], pixels[4 * i + 2], pixels[4 * i + 3]) = isLit ? ((byte)255, (byte)255, (byte)255) : ((byte)0, (byte)0, (byte)255);
        }

        return pixels;
    }

    private static byte[] Unpack(string name, int width, int height, byte[] file)
    {
        try
        {
            return Decode(name, file).Pixels;
        }
        catch (InvalidDataException exception)
        {
            Log.Error(exception.Message);
            return Squares(width, height);
        }
    }

    /// <summary>Magenta and black squares: nobody can overlook them.</summary>
    public static Texture Placeholder(string name)
    {
        const int Side = 16;
        return new Texture(name, Side, Side, Squares(Side, Side));
    }

    /// <summary>Gives the graphics card's memory back until the texture is drawn again.</summary>
    public void Unload()
    {
        _memory?.Free();
        _surfaceMemory?.Free();
    }

    /// <summary>Sends changed pixels to the graphics card before the next drawing.</summary>
    public void Apply() => ApplyRows(0, Height);

    /// <summary>The same for the rows from top to bottom only.</summary>
    internal void ApplyRows(int top, int bottom)
    {
        var isFirst = _changedRows.Bottom == _changedRows.Top;
        _changedRows = isFirst ? (top, bottom) : (Math.Min(top, _changedRows.Top), Math.Max(bottom, _changedRows.Bottom));
        _isStale = true;
        _outline = null;
        // Pixels that were written into aren't the file's any more.
        if (_pixels != null) _file = null;
    }

    /// <summary>Somebody has a copy of the pixels now: they aren't kept here when the file has them too.</summary>
    internal void ForgetPixels()
    {
        if (_file != null) _pixels = null;
    }

    /// <summary>
    /// Where the picture shows anything. All of it when that isn't known: it is drawn on the card, or filtering carries its colours far.
    /// </summary>
    internal PictureOutline Outline
    {
        get
        {
            if (_repeats || _hasMipmaps || _surface != null || _pixels == null && _file == null) return PictureOutline.Whole;
            if (_outline != null) return _outline;
            _outline = PictureOutline.Around(this);
            if (IsOnCard) ForgetPixels();
            return _outline;
        }
    }

    internal bool IsOnCard => _memory is { IsAlive: true };

    /// <summary>In seconds of <see cref="Time.Unscaled"/>.</summary>
    internal double LastDrawn { get; private set; }

    /// <summary>The texture on the graphics card. Only while the window is open.</summary>
    internal Texture2D OnCard
    {
        get
        {
            LastDrawn = Time.Unscaled;
            if (IsOnCard && !_isStale) return _onCard;

            if (!IsOnCard) SendAll();
            else if (_changedRows is var (top, bottom) && bottom > top) SendRows(top, bottom);
            ForgetPixels();
            (_isStale, _changedRows) = (false, default);
            if (HasMipmaps) Raylib.GenTextureMipmaps(ref _onCard);
            Raylib.SetTextureFilter(_onCard, HasMipmaps ? TextureFilter.Trilinear : TextureFilter.Bilinear);
            Raylib.SetTextureWrap(_onCard, Repeats ? TextureWrap.Repeat : TextureWrap.Clamp);
            return _onCard;
        }
    }

    /// <summary>For drawing into the texture. Only while the window is open.</summary>
    internal RenderPicture Surface
    {
        get
        {
            if (_surface != null && _surfaceMemory is { IsAlive: true }) return _surface;
            _surface = RenderPicture.Onto(OnCard.Id, Width, Height);
            _surfaceMemory = new CardMemory(_surface.Dispose);
            return _surface;
        }
    }

    /// <summary>Fetches what was drawn into the texture on the graphics card.</summary>
    internal unsafe void ReadBack()
    {
        var drawn = Rlgl.ReadTexturePixels(OnCard.Id, Width, Height, PixelFormat.UncompressedR8G8B8A8);
        new ReadOnlySpan<byte>(drawn, Pixels.Length).CopyTo(Pixels);
        Raylib.MemFree(drawn);
    }

    private unsafe void SendAll()
    {
        if (_pixels != null || _file != null)
        {
            fixed (byte* pixels = Pixels) Create(pixels);
            return;
        }

        // Clear memory from the system costs nothing, as it's only read.
        var clear = NativeMemory.AllocZeroed((nuint)(Width * Height), 4);
        Create(clear);
        NativeMemory.Free(clear);
    }

    private unsafe void Create(void* pixels)
    {
        var image = new Image { Data = pixels, Width = Width, Height = Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        _onCard = Raylib.LoadTextureFromImage(image);
        _memory = MemoryOf(_onCard.Id);
        if (_file != null) RestingPictures.Watch(this);
    }

    private unsafe void SendRows(int top, int bottom)
    {
        fixed (byte* pixels = Pixels) Raylib.UpdateTextureRec(_onCard, new Rectangle(0, top, Width, bottom - top), pixels + 4 * Width * top);
    }

    // Without a reference to the texture itself, which would never be unused then.
    private static CardMemory MemoryOf(uint id) => new(() => Rlgl.UnloadTexture(id));

    private static unsafe Texture Decode(string name, ReadOnlySpan<byte> file)
    {
        const int MostPixels = 4096 * 4096;
        var size = PictureHeader.ReadSize(file);
        if (size is var (width, height) && (ulong)width * height > MostPixels)
            throw new InvalidDataException($"{name}: {width} x {height} pixels, at most {MostPixels} in all allowed");

        var type = file.Length > 2 && file[0] == 0xFF ? ".jpg" : ".png";
        var image = size == null ? default : Raylib.LoadImageFromMemory(type, file.ToArray());
        if (!Raylib.IsImageValid(image)) throw new InvalidDataException($"{name}: not a readable picture ({file.Length} bytes)");

        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        var pixels = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height * 4).ToArray();
        var texture = new Texture(name, image.Width, image.Height, pixels);
        Raylib.UnloadImage(image);
        return texture;
    }
}
