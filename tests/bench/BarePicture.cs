using Orveline.Engine;
using Raylib_cs;

namespace Orveline.Bench;

/// <summary>A frame of the open window that the drawing library's own calls fill, as in its examples.</summary>
internal static class BarePicture
{
    internal static void Begin()
    {
        Rlgl.Viewport(0, 0, (int)Window.Size.X, (int)Window.Size.Y);
        Rlgl.MatrixMode(MatrixMode.Projection);
        Rlgl.LoadIdentity();
        Rlgl.Ortho(0, Window.Size.X, Window.Size.Y, 0, 0, 1);
        Rlgl.MatrixMode(MatrixMode.ModelView);
        Rlgl.LoadIdentity();
        Raylib.ClearBackground(Color.Black);
    }

    internal static void End()
    {
        Rlgl.DrawRenderBatchActive();
        Window.ShowPicture();
    }
}
