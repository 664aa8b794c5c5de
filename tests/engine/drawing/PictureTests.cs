/*
 * Draws small scenes on the graphics card and compares single pixels with expected colours. The
 * constructor opens a square window and Dispose closes it before the game, so a test starts with
 * an empty scene of its own. AddBox and AddCamera build scenes whose places fall on known pixels.
 * Pictures then come by two ways: TakePicture draws one camera at once, while Seen saves what the
 * window shows after frames have been played. At reads a pixel from either.
 */
using System.IO.Compression;
using System.Numerics;
using Orveline.Testing;

namespace Orveline.Engine.Tests.Drawing;

/// <summary>What the graphics card makes of cameras, materials and order.</summary>
public sealed class PictureTests : IDisposable
{
    /// <summary>
    /// With AddCamera's view, 64 pixels span four units at a distance of 4, which makes 16 pixels a
    /// unit. The pixel places written in the tests (16, 32, 48, 56) rest on this, so they must
    /// change along with it.
    /// </summary>
    private const int Side = 64;

    private readonly HeadlessGame _game = new();

    public PictureTests() => Assert.True(Window.Open("test", Side, Side));

    public void Dispose()
    {
        Window.Close();
        _game.Dispose();
    }

    /// <summary>
    /// x = -1 falls on column 16 and y = 1 on row 16, as rows count from the top. The white box is
    /// added last but stands farther back, so red at (16, 32) shows that depth decides and not the
    /// order of creation. Nothing stands at (48, 32), which leaves the blue background.
    /// </summary>
    [DrawnFact]
    public void ThingsStandWhereTheyAreAndOnTheirCamerasLayers()
    {
        AddBox("left", new Vector3(-1, 0, 0), "FF0000");
        AddBox("up", new Vector3(0, 1, 0), "00FF00").Object.Layer = 3;
        AddBox("behind", new Vector3(-1, 0, 2), "FFFFFF");
        var camera = AddCamera();

        Assert.Equal(("FF0000", "00FF00", "0000FF"), Look());
        // Takes out the bit of layer 3, where the green box is, so the background shows in its
        // place.
        camera.CullingMask = ~(1 << 3);
        Assert.Equal(("FF0000", "0000FF", "0000FF"), Look());

        (string Left, string Up, string Right) Look()
        {
            var picture = camera.TakePicture(Side, Side);
            return (At(picture, 16, 32), At(picture, 32, 16), At(picture, 48, 32));
        }
    }

    [DrawnFact]
    public void TheWindowShowsSceneryBehindFiguresAndLightOnTop()
    {
        AddBox("scenery", new Vector3(0, 0, 1), "FF0000").IsScenery = true;
        AddBox("figure", new Vector3(-1, 0, 0), "00FF00");
        // The line is wide and long enough to cover the whole picture. Being additive, it adds
        // blue to what lies below: green becomes 00FFFF, red FF00FF, and black 0000FF. A missing
        // or wrongly ordered layer therefore changes the sum.
        var light = new SceneObject("light").Add(new LineRenderer { StartWidth = 4, EndWidth = 4, SharedMaterials = [new Material("additive") { Colour = Colour.Parse("0000FF") }] });
        light.Points.AddRange([new Vector3(-3, 0, -1), new Vector3(3, 0, -1)]);
        AddCamera().Background = Colour.Black;

        // The second frame shows the finished picture of the scenery, the third one a moved camera's.
        _game.Play(frames: 2);
        Assert.Equal(("00FFFF", "FF00FF", "0000FF"), Look());
        // A hundredth of a unit is about a sixth of a pixel: the camera has moved, but the
        // expected colours stay the same.
        Camera.Main!.Transform.Position += new Vector3(0.01f, 0, 0);
        _game.Play();
        Assert.Equal(("00FFFF", "FF00FF", "0000FF"), Look());

        // What is new among the scenery is there at once, not only with its next picture.
        AddBox("more scenery", new Vector3(1.6f, 0, 1), "FF0000").IsScenery = true;
        _game.Play();
        Assert.Equal(("00FFFF", "FF00FF", "FF00FF"), Look());

        (string Left, string Middle, string Right) Look()
        {
            var picture = Seen();
            return (At(picture, 16, 32), At(picture, 32, 32), At(picture, 56, 32));
        }
    }

    /// <summary>Seen from above: less far than a pixel, and further.</summary>
    [DrawnTheory]
    [InlineData(0.04f, -0.05f)]
    [InlineData(0.3f, 0.2f)]
    public void SceneryMovesWithTheCameraBeforeItsNextPictureIsTaken(float right, float up)
    {
        // The box reaches 0.4 up from its middle, so its top lies at height 0, exactly 4 below the
        // camera. That is what makes 16 pixels a unit hold for the red square.
        AddBox("scenery", new Vector3(0, -0.4f, 0), "FF0000").IsScenery = true;
        var camera = AddCamera();
        camera.Background = Colour.Black;
        camera.Transform.Position = new Vector3(0, 4, 0);
        camera.Transform.Rotation = Angles.FromEuler(new Vector3(90, 0, 0));
        _game.Play(frames: 3);
        var before = MiddleOfRed();

        camera.Transform.Position += new Vector3(right, 0, up);
        _game.Play();
        // Side / 4 is the 16 pixels of a unit, so the shift is in units again. The picture moves
        // against the camera: going right by 0.3 shifts red left by 4.8 pixels, and going up by
        // 0.2 shifts it down by 3.2, which is positive because rows count downwards.
        var moved = (MiddleOfRed() - before) / (Side / 4);
        Assert.InRange(moved.X, -right - 0.01f, -right + 0.01f);
        Assert.InRange(moved.Y, up - 0.01f, up + 0.01f);

        // Averages the pixel places, weighted by their red. Partly covered edge pixels count in
        // part, which is how a shift of 0.64 pixels can be measured. With no red at all the result
        // is not a number, and the range checks fail.
        Vector2 MiddleOfRed()
        {
            var pixels = Seen().Pixels;
            var (sum, all) = (Vector2.Zero, 0f);
            for (var i = 0; i < Side * Side; i++) (sum, all) = (sum + pixels[4 * i] * new Vector2(i % Side, i / Side), all + pixels[4 * i]);
            return sum / all;
        }
    }

    [DrawnFact]
    public void NothingStaysOnTheSceneryOfWhatHasGone()
    {
        AddBox("scenery", new Vector3(0, 0, 1), "FF0000").IsScenery = true;
        var figure = AddBox("figure", Vector3.Zero, "00FF00");
        var light = new SceneObject("light").Add(new LineRenderer { StartWidth = 4, EndWidth = 4, SharedMaterials = [new Material("additive") { Colour = Colour.Parse("0000FF") }] });
        light.Points.AddRange([new Vector3(-3, 0, -1), new Vector3(3, 0, -1)]);
        AddCamera().Background = Colour.Black;
        _game.Play(frames: 3);
        Assert.Equal("00FFFF", At(Seen(), 32, 32));

        // Light and figure go one after the other, so that a leftover of either is seen by itself:
        // blue would remain in 00FFFF, green at the middle. Column 56 has only the black
        // background, where light that stayed would show as well.
        light.Enabled = false;
        _game.Play();
        Assert.Equal("00FF00", At(Seen(), 32, 32));
        figure.Transform.Position = new Vector3(-1, 0, 0);
        _game.Play();
        Assert.Equal(("FF0000", "000000"), (At(Seen(), 32, 32), At(Seen(), 56, 32)));
    }

    [DrawnFact]
    public void APictureOfItsOwnStaysClearAroundWhatMoves()
    {
        // Near enough to be thought in view, as a whole table is.
        AddBox("scenery", new Vector3(0, 3, 1), "FF0000").IsScenery = true;
        var figure = AddBox("figure", new Vector3(-1, 0, 0), "00FF00");
        var camera = AddCamera();
        camera.Background = Colour.Clear;
        camera.Target = Texture.Blank("portrait", Side, Side);
        _game.Play(frames: 3);

        // The figure goes from column 16 to column 48. An alpha of 0 at its old place shows that
        // the target was cleared there before the figure was drawn anew.
        figure.Transform.Position = new Vector3(1, 0, 0);
        _game.Play();
        camera.Target.ReadBack();
        Assert.Equal((0, 255), (AlphaAt(16), AlphaAt(48)));

        int AlphaAt(int x) => camera.Target!.Pixels[(32 * Side + x) * 4 + 3];
    }

    /// <summary>Seen from above: a pole's shadow falls to the right and up, away from the sun.</summary>
    [DrawnTheory]
    [InlineData(0, 0, "standing")]
    [InlineData(1, 0, "lifted")]
    [InlineData(0, 60, "falling")]
    public void AShadowFollowsHeightAndTilt(float height, float tilt, string expected)
    {
        var pole = new SceneObject("pole").Add(new SkinnedRenderer { Mesh = BasicMeshes.Box("pole", new Vector3(-0.1f, 0, -0.1f), new Vector3(0.1f, 1, 0.1f)) });
        pole.Transform.Position = new Vector3(0, height, 0);
        pole.Transform.Rotation = Angles.FromEuler(new Vector3(tilt, 0, 0));
        var camera = AddCamera();
        camera.Background = Colour.White;
        camera.Transform.Position = new Vector3(0, 4, 0);
        camera.Transform.Rotation = Angles.FromEuler(new Vector3(90, 0, 0));

        var picture = camera.TakePicture(Side, Side);
        // Three places on the ground, in units right and up from the middle, of which exactly one
        // may be dark. For "standing", 0.4 and 0.24 give column 32 + 6.4 = 38 and row 32 - 3.84 =
        // 28. The background is white, so a red value below 200 counts as shadow.
        var shadows = new[] { ("standing", 0.4f, 0.24f), ("lifted", 0.85f, 0.51f), ("falling", 0.2f, 0.75f) }
            .Where(place => picture.Pixels[((int)(32 - 16 * place.Item3) * Side + (int)(32 + 16 * place.Item2)) * 4] < 200);
        Assert.Equal([expected], shadows.Select(place => place.Item1));
    }

    [DrawnTheory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatWasUnloadedComesBackWhenItIsDrawnAgain(bool isFromFile)
    {
        var box = AddBox("box", Vector3.Zero, "FFFFFF");
        var texture = isFromFile ? Texture.Load("red", RedFile(1), unpacksLater: true) : new Texture("red", 1, 1, [255, 0, 0, 255]);
        box.SharedMaterials = [new Material("unlit") { MainTexture = texture }];
        var camera = AddCamera();
        var first = At(camera.TakePicture(Side, Side), 32, 32);
        Assert.NotEqual("0000FF", first);

        // The look comes before the unloading, so the second and third rounds see a box whose
        // texture and mesh were both unloaded in the round before. One round alone would compare
        // nothing but two ordinary pictures.
        for (var round = 0; round < 3; round++)
        {
            Assert.Equal(first, At(camera.TakePicture(Side, Side), 32, 32));
            texture.Unload();
            box.Mesh!.Unload();
            Engine.Assets.UnloadUnused();
            _game.Play();
        }
    }

    [DrawnFact]
    public void AVeryLargePictureLeavesTheCardWhileNobodySeesIt()
    {
        var texture = Texture.Load("red", RedFile(1024), unpacksLater: true);
        var box = AddBox("box", Vector3.Zero, "FFFFFF");
        box.SharedMaterials = [new Material("unlit") { MainTexture = texture }];
        var camera = AddCamera();
        // Ten seconds in view must not cost the texture its place on the card, whereas ten seconds
        // out of view must. Without this first half, a texture that is dropped regardless of use
        // would pass.
        _game.Play(frames: 10, secondsEach: 1);
        Assert.True(texture.IsOnCard);
        var seen = At(camera.TakePicture(Side, Side), 32, 32);
        Assert.NotEqual("0000FF", seen);

        box.Object.SetActive(false);
        _game.Play(frames: 10, secondsEach: 1);
        Assert.False(texture.IsOnCard);

        box.Object.SetActive(true);
        Assert.Equal(seen, At(camera.TakePicture(Side, Side), 32, 32));
    }

    [DrawnFact]
    public void AShaderThatDoesntCompileIsReportedAndSeen()
    {
        // Announced before anything is drawn, since the error is part of what the test wants. The
        // fragment returns an undeclared name, and the box must then appear in magenta instead of
        // vanishing into the blue background.
        _game.ExpectError("shader \"test broken\"");
        var box = AddBox("box", Vector3.Zero, "FFFFFF");
        box.SharedMaterials = [new Material(Shader.Register("test broken", "#pragma fragment\nvec4 fragment() { return nothing; }"))];

        Assert.Equal("FF00FF", At(AddCamera().TakePicture(Side, Side), 32, 32));
    }

    [DrawnFact]
    public void EveryShaderOfTheEngineCompiles()
    {
        var camera = AddCamera();
        var box = AddBox("box", Vector3.Zero, "FFFFFF");
        // Nine names, with clear and with white fog, make 18 pictures. Their pixels are not
        // compared; a new shader of the engine has to be added to this list by hand to be covered.
        foreach (var name in new[] { "figure", "scenery", "unlit", "additive", "Custom/CubeReflecFlow", "Custom/CubeReflecFlowOutLine", "Custom/Effects/RimLighting", "Custom/Effects/Ice", "Custom/Effects/Nether" })
        {
            foreach (var fog in new[] { Colour.Clear, Colour.White })
            {
                Fog.Colour = fog;
                box.SharedMaterials = [new Material(name)];
                camera.TakePicture(Side, Side);
            }
        }

        // The fog is static and the loop leaves it white, so it would otherwise tint what later
        // tests draw.
        Fog.Colour = Colour.Clear;
    }

    /// <summary>A picture that repeats is drawn whole, one that doesn't only where it shows anything.</summary>
    [DrawnTheory]
    [InlineData(0.15f)]
    [InlineData(3)]
    public void ParticlesLookAsIfTheirClearEdgesWereDrawnToo(float size)
    {
        var particles = new SceneObject("particles").Add(new ParticleSystem { Shape = ParticleShape.Point, Speed = 0, Size = size, Angle = 20 });
        var texture = LeaningStripe();
        particles.SharedMaterials = [new Material("unlit") { MainTexture = texture }];
        particles.Emit(1);
        var camera = AddCamera();

        var seen = camera.TakePicture(Side, Side).Pixels;
        // The same particle is drawn a second time with nothing changed but Repeats, which makes
        // the second picture the measure for the first.
        texture.Repeats = true;
        var whole = camera.TakePicture(Side, Side).Pixels;

        // Most of it lies in the upper half.
        Assert.True(Red(whole.Take(whole.Length / 2)) > 1.1 * Red(whole.Skip(whole.Length / 2)));
        Assert.All(seen.Zip(whole), static pair => Assert.InRange(pair.First - pair.Second, -2, 2));

        // Sums the first byte of each pixel. The background is blue, so red comes from the
        // particle alone. Demanding more of it above than below also rules out two empty pictures,
        // which would match each other perfectly.
        static int Red(IEnumerable<byte> pixels) => pixels.Where(static (_, i) => i % 4 == 0).Sum(static value => value);
    }

    /// <summary>White, with hard edges, from the upper left towards the middle of the right side.</summary>
    private static Texture LeaningStripe()
    {
        const int Width = 16, Height = 8;
        var pixels = Enumerable.Repeat((byte)255, Width * Height * 4).ToArray();
        for (var i = 0; i < Width * Height; i++)
        {
            // The stripe is three rows high around row 1 + x / 4 in whole numbers: rows 3 to 5 at
            // x = 13, but only 1 and 2 at x = 2, because row 0 is cleared. That leaves a clear
            // border on all four sides. Clearing touches alpha only, so the colour stays white
            // there too.
            var (x, y) = (i % Width, i / Width);
            if (x is < 2 or > 13 || Math.Abs(y - 1 - x / 4) > 1 || y == 0) pixels[4 * i + 3] = 0;
        }

        return new Texture("stripe", Width, Height, pixels);
    }

    /// <summary>A square PNG file. Nobody looks at its checksums.</summary>
    private static byte[] RedFile(int side)
    {
        using var packed = new MemoryStream();
        // The inner block ends before packed is read, because the stream writes its last bytes
        // when it is disposed of.
        using (var lines = new ZLibStream(packed, CompressionMode.Compress, leaveOpen: true))
        {
            // A line starts with its filter byte, 0 for none, followed by three bytes a pixel.
            byte[] line = [0, .. Enumerable.Repeat<byte[]>([255, 0, 0], side).SelectMany(pixel => pixel)];
            for (var y = 0; y < side; y++) lines.Write(line);
        }

        // Four bytes with the highest first, of which two are used: 1024 becomes 0, 0, 4, 0. In
        // the header, 8 is the bits per channel and 2 means colour without alpha.
        byte[] size = [0, 0, (byte)(side >> 8), (byte)side];
        return [0x89, .. "PNG\r\n\x1A\n"u8, .. Part("IHDR"u8, [.. size, .. size, 8, 2, 0, 0, 0]), .. Part("IDAT"u8, packed.ToArray()), .. Part("IEND"u8, [])];

        // Length, name, content and an empty checksum. The length has three bytes in use, so
        // content must stay below 16 MB.
        static byte[] Part(ReadOnlySpan<byte> name, byte[] content) =>
            [0, (byte)(content.Length >> 16), (byte)(content.Length >> 8), (byte)content.Length, .. name, .. content, 0, 0, 0, 0];
    }

    /// <summary>
    /// Goes by way of a file in the game's folder, which the next call overwrites. Play at least
    /// one frame after a change, or the window still shows what was before.
    /// </summary>
    private Texture Seen()
    {
        var file = Path.Combine(_game.Folder, "seen.png");
        Window.SavePicture(file);
        return Texture.Load("seen", File.ReadAllBytes(file));
    }

    /// <summary>
    /// Three bytes from the pixel's start, so alpha is left out and the answer looks like "FF0000".
    /// </summary>
    private static string At(Texture picture, int x, int y) => Convert.ToHexString(picture.Pixels, (y * picture.Width + x) * 4, 3);

    private static Camera AddCamera()
    {
        var camera = new SceneObject("camera").Add(new Camera { Background = Colour.Parse("0000FF") });
        camera.Transform.Position = new Vector3(0, 0, -4);
        // Two units reach from the middle to each edge.
        camera.FieldOfView = 2 * MathF.Atan(0.5f * 9 / 16) * 180 / MathF.PI;
        return camera;
    }

    private static ModelRenderer AddBox(string name, Vector3 place, string colour)
    {
        var box = new SceneObject(name).Add(new ModelRenderer
        {
            Mesh = BasicMeshes.Box(name, new Vector3(-0.4f), new Vector3(0.4f)),
            SharedMaterials = [new Material(Flat) { Colour = Colour.Parse(colour) }],
        });
        box.Transform.Position = place;
        return box;
    }

    /// <summary>
    /// Gives back the material's colour without light or shade, so tests can compare exact values.
    /// It registers the same text under the same name whenever a box is made.
    /// </summary>
    private static Shader Flat => Shader.Register("test flat", "uniform vec4 _MainColor = vec4(1);\n#pragma fragment\nvec4 fragment() { return _MainColor; }");
}
