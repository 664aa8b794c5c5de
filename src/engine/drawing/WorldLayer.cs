using System.Numerics;
using Raylib_cs;

namespace Orveline.Engine;

/// <summary>Draws what all cameras see, below the UI.</summary>
internal static class WorldLayer
{
    private static readonly Painter Painter = new();
    private static readonly PictureFilter Copy = new("copy");
    private static readonly PictureFilter Smooth = new("smooth");
    private static readonly PictureSquares Smoothed = new();
    private static RenderPicture? s_frame;

    internal static void Draw()
    {
        var cameras = Camera.Running.OrderBy(static camera => camera.Depth).ToList();
        // The cameras fill the window: it needs to be wiped only without any.
        if (!cameras.Exists(static camera => camera.Target == null)) Painter.Clear(Colour.Black);
        if (cameras.Count == 0) return;

        TakeCard(() =>
        {
            foreach (var camera in cameras)
            {
                if (camera.Target != null) DrawOnto(camera, camera.Target);
            }

            cameras.RemoveAll(static camera => camera.Target != null);
            if (cameras.Count > 0) DrawToWindow(cameras);
        });
    }

    internal static void DrawOnce(Camera camera, Texture texture)
    {
        TakeCard(() => DrawOnto(camera, texture));
        texture.ReadBack();
        // Whoever shows the picture sends it to the card again, without all that it took to draw it.
        texture.Unload();
    }

    /// <summary>Draws without the library, and leaves the graphics card to it even after a failure.</summary>
    internal static void TakeCard(Action draw)
    {
        Rlgl.DrawRenderBatchActive();
        try
        {
            draw();
        }
        finally
        {
            BeginWindow();
            Painter.End();
        }
    }

    private static void DrawOnto(Camera camera, Texture texture) =>
        camera.Picture.Draw(Painter, camera, texture.Surface, isMirrored: true);

    private static void DrawToWindow(List<Camera> cameras)
    {
        var size = Window.Size * DrawingQuality.RenderScale;
        var (width, height) = (Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y));
        RenderPicture.Fit(ref s_frame, width, height, hasDepth: true);
        foreach (var camera in cameras)
        {
            camera.Picture.Draw(Painter, camera, s_frame!, isMirrored: false);
            PictureEffect.ChangeWorld(camera, s_frame!);
        }

        Show(s_frame!, cameras);
    }

    private static void Show(RenderPicture frame, List<Camera> cameras)
    {
        var size = new Vector2(frame.Width, frame.Height);
        BeginWindow();
        Rlgl.DisableColorBlend();
        Smoothed.Clear();
        if (DrawingQuality.SmoothsEdges)
        {
            foreach (var camera in cameras) Smoothed.Add(camera.Picture.Smoothed);
        }

        (size == Window.Size ? PictureFilter.Same : Copy).Apply(frame.Texture, Smoothed.ToRest());
        Smooth.Apply(frame.Texture, Smoothed.ToAreas(), size);

        // The interface is made ready meanwhile.
        DriverQueue.Start();
    }

    internal static void BeginWindow()
    {
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, (int)Window.Size.X, (int)Window.Size.Y);
    }
}
