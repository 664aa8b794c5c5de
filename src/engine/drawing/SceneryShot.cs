using System.Numerics;

namespace Orveline.Engine;

/// <summary>A finished picture of the scenery, and the same before the lens darkened its edges.</summary>
internal sealed class SceneryShot(ScenerySight sight, RenderPicture picture, RenderPicture plain) : IDisposable
{
    private const int PictureSlot = 5;

    private static readonly PictureFilter Moved = new("moved");

    internal ScenerySight Sight { get; } = sight;

    internal bool IsAlive => picture.IsAlive;

    /// <summary>Fills areas of the picture being drawn into, which has the same size.</summary>
    internal void Draw(ReadOnlySpan<Vector4> areas) => PictureFilter.Same.Apply(picture.Texture, areas);

    /// <summary>Fills all of it while the camera shakes.</summary>
    internal void Draw(Matrix3x2 way) => Moved.Apply(picture.Texture, PictureFilter.Whole, way: way);

    /// <summary>Lets the scenery's meshes wear this picture while they are seen from elsewhere.</summary>
    internal void SetOn(ShaderProgram program)
    {
        program.SetTexture("picture", plain.Texture, PictureSlot);
        program.Set("pictureViewProjection", Sight.ViewProjection);
    }

    public void Dispose()
    {
        picture.Dispose();
        plain.Dispose();
    }
}
