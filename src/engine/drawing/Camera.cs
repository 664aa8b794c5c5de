using System.Numerics;

namespace Orveline.Engine;

/// <summary>What a camera wipes before it draws.</summary>
public enum ClearFlags
{
    Colour,
    DepthOnly,
    Nothing,
}

/// <summary>
/// Looks along its object's forward axis. Screen points count pixels from the lower left corner; their z is
/// the distance in front of the camera.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>
    /// On narrower screens the horizontal angle of this shape is kept and more shows above and below, so
    /// that nothing gets cut off at the sides.
    /// </summary>
    private const float NarrowestFullShape = 16f / 9;

    internal static readonly List<Camera> Running = [];

    /// <summary>The camera of an object tagged "MainCamera", or else the first one that draws to the screen.</summary>
    public static Camera? Main =>
        Running.Find(static camera => camera.Object.Tag == "MainCamera") ?? Running.Find(static camera => camera.Target == null);

    /// <summary>From the lower to the upper edge of the picture, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 1000;

    /// <summary>Cameras draw one over the other, the lowest first.</summary>
    public float Depth { get; set; }

    public ClearFlags ClearFlags { get; set; }

    public Colour Background { get; set; } = Colour.Black;

    /// <summary>Which layers the camera sees: bit n stands for layer n.</summary>
    public int CullingMask { get; set; } = -1;

    /// <summary>Draws into this texture instead of the window.</summary>
    public Texture? Target { get; set; }

    /// <summary>Size of the picture in pixels.</summary>
    public Vector2 PictureSize => Target == null ? Window.Size : new Vector2(Target.Width, Target.Height);

    internal CameraPicture Picture { get; } = new();

    private Matrix4x4 ToCamera =>
        Matrix4x4.CreateTranslation(-Transform.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Transform.Rotation));

    public bool Sees(int layer) => (CullingMask & 1 << layer) != 0;

    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point, ToCamera);
        var (slopeX, slopeY) = Slopes(PictureSize);
        // A point beside the camera has no place on the screen; any finite one will do.
        var distance = MathF.Abs(seen.Z) < 1e-6f ? 1e-6f : seen.Z;
        var onPicture = new Vector2(seen.X / (distance * slopeX), seen.Y / (distance * slopeY));
        return new Vector3((onPicture + Vector2.One) / 2 * PictureSize, seen.Z);
    }

    public Vector3 ScreenToWorld(Vector3 screenPoint)
    {
        var (slopeX, slopeY) = Slopes(PictureSize);
        var onPicture = new Vector2(screenPoint.X, screenPoint.Y) / PictureSize * 2 - Vector2.One;
        var seen = new Vector3(onPicture.X * slopeX, onPicture.Y * slopeY, 1) * screenPoint.Z;
        return Transform.Position + Vector3.Transform(seen, Transform.Rotation);
    }

    public Ray ScreenToRay(Vector2 screenPoint)
    {
        var near = ScreenToWorld(new Vector3(screenPoint, Near));
        return new Ray(near, near - Transform.Position);
    }

    /// <summary>
    /// Draws once, now, and gives the finished picture; without a window an empty one. The size is that of
    /// the screen unless given.
    /// </summary>
    public Texture TakePicture(int width = 0, int height = 0)
    {
        if (width == 0) (width, height) = ((int)Window.Size.X, (int)Window.Size.Y);
        var texture = Texture.Blank($"picture of {Object.Name}", width, height);
        if (Window.IsOpen) WorldLayer.DrawOnce(this, texture);
        return texture;
    }

    /// <summary>How the camera sees the world in a picture of this size, in pixels.</summary>
    internal CameraView ViewOf(Vector2 pictureSize) => new(ToCamera * Projection(pictureSize), Transform.Position, Transform.Rotation);

    protected override void OnEnabled() => Running.Add(this);

    protected override void OnDisabled() => Running.Remove(this);

    protected override void OnDestroyed() => Picture.Dispose();

    /// <summary>From the camera's space to the graphics card's: −1 to 1 on each axis.</summary>
    private Matrix4x4 Projection(Vector2 pictureSize)
    {
        var (slopeX, slopeY) = Slopes(pictureSize);
        return new Matrix4x4(
            1 / slopeX, 0, 0, 0,
            0, 1 / slopeY, 0, 0,
            0, 0, (Far + Near) / (Far - Near), 1,
            0, 0, -2 * Far * Near / (Far - Near), 0);
    }

    /// <summary>How far the picture reaches to the side and up, at distance 1.</summary>
    private (float X, float Y) Slopes(Vector2 pictureSize)
    {
        var shape = pictureSize.X / pictureSize.Y;
        var up = MathF.Tan(FieldOfView * MathF.PI / 360) * MathF.Max(1, NarrowestFullShape / shape);
        return (up * shape, up);
    }
}
