using System.Numerics;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>Changes the finished picture of the camera that it sits beside, while both are enabled.</summary>
public abstract class PictureEffect : Component
{
    private static readonly List<PictureEffect> Running = [];
    private static readonly Painter Painter = new();
    private static readonly Material Plain = new("picture");
    private static readonly Mesh Whole = new("whole picture", [Corner(0, 0), Corner(1, 0), Corner(1, 1), Corner(0, 1)], [0, 1, 2, 0, 2, 3]);

    private static Texture? s_source;

    /// <summary>Whether it gets what the player sees, with the whole interface, instead of the world alone.</summary>
    public bool SeesInterface { get; set; }

    /// <summary>Gives what is to be seen instead of the picture, in any size, or null to leave it as it is.</summary>
    protected abstract Texture? Change(Texture picture);

    /// <summary>Fills a texture with another one, as the material shows it. Only within <see cref="Change"/>.</summary>
    protected static void Paint(Texture source, Texture target, Material material) =>
        Paint(source, target.Surface, material, isMirrored: false);

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);

    /// <summary>Lets the effects beside a camera change what has been drawn up to now.</summary>
    internal static void ChangeWorld(Camera camera, RenderPicture frame) => ChangeAll(frame, effect => !effect.SeesInterface && effect.Object == camera.Object);

    /// <summary>The same for those that see the whole window.</summary>
    internal static void ChangeWindow()
    {
        if (Running.Exists(static effect => effect.SeesInterface)) WorldLayer.TakeCard(static () => ChangeAll(null, static effect => effect.SeesInterface));
    }

    private static void ChangeAll(RenderPicture? frame, Predicate<PictureEffect> isMeant)
    {
        foreach (var effect in Running.FindAll(effect => isMeant(effect) && effect.Object.Get<Camera>() is { IsActiveAndEnabled: true }))
        {
            var (width, height) = frame == null ? ((int)Window.Size.X, (int)Window.Size.Y) : (frame.Width, frame.Height);
            if (s_source == null || s_source.Width != width || s_source.Height != height)
                s_source = Texture.Blank("picture of a camera", width, height);

            RenderPicture.Copy(frame, s_source.Surface, isMirrored: true);
            if (effect.Change(s_source) is { } changed) Paint(changed, frame, Plain, isMirrored: true);
        }
    }

    private static void Paint(Texture source, RenderPicture? target, Material material, bool isMirrored)
    {
        if (target != null) target.Begin();
        else WorldLayer.BeginWindow();

        Painter.Begin(new CameraView(Matrix4x4.CreateScale(1, isMirrored ? -1 : 1, 1), Vector3.Zero, Quaternion.Identity));
        Rlgl.DisableDepthTest();
        material.MainTexture = source;
        Painter.Draw(Whole, material, [Matrix4x4.Identity]);
    }

    private static MeshVertex Corner(float x, float y) =>
        new() { Position = new Vector3(2 * x - 1, 2 * y - 1, 0), TexturePoint = new Vector2(x, y), Paint = Colour.White };
}
