/*
 * Measures the gallery's frame, with and without softened edges, against a bare drawing of the
 * same stage, and prints the medians. Run lets the stage play for a while, has BareFrame copy what
 * it shows, and then times the three ways in turns. BareFrame.Draw paints the copied background,
 * the shadows, the figures and the particles in that order, between BarePicture's Begin and End.
 * The limits are printed beside the results; nothing else depends on them.
 */
using System.Diagnostics;
using System.Numerics;
using Orveline.Engine;
using Orveline.Game.Gallery;
using Raylib_cs;

namespace Orveline.Bench;

/// <summary>
/// The gallery's frame (forty heroes that move and cross-fade, shadows, effects) beside bare calls of the
/// drawing library for the same triangles: a copied background, one quad a shadow, one call a standing
/// figure with the same shader, one quad a particle. Both in turns, in one run.
/// </summary>
public static class DrawingBench
{
    private const int Width = 1280;
    private const int Height = 720;
    private const int Rounds = 7;
    private const int FramesEach = 40;
    private const float MostTimesBare = 1.2f;
    private const float LeastFramesASecond = 60;

    public static void Run()
    {
        GameLoop.Reset();
        Assets.AddFolder(Path.Combine(FindRoot(), "content", ".built"));
        if (!Window.Open("bench", Width, Height)) return;

        var stage = GalleryStage.Build();
        // Half a second of play comes before the copy, because BareFrame takes the poses and the
        // particle counts as they are at that moment.
        for (var i = 0; i < 30; i++) StepGame();
        var bare = new BareFrame(stage);

        var (plainTimes, smoothTimes, bareTimes) = (new List<double>(), new List<double>(), new List<double>());
        // The three ways alternate within a round, so a machine that slows down during the run
        // burdens them alike.
        for (var round = 0; round < Rounds; round++)
        {
            bareTimes.Add(Measure(bare.Draw));
            DrawingQuality.SmoothsEdges = false;
            plainTimes.Add(Measure(StepGame));
            DrawingQuality.SmoothsEdges = true;
            smoothTimes.Add(Measure(StepGame));
        }

        var (plain, smooth, least) = (Median(plainTimes), Median(smoothTimes), Median(bareTimes));
        Console.WriteLine($"{bare.Triangles} triangles at {Width} x {Height}");
        Console.WriteLine($"bare calls                {least,6:F2} ms");
        Console.WriteLine($"the game's frame          {plain,6:F2} ms, {plain / least:F2} times as long (at most {MostTimesBare})");
        Console.WriteLine($"the same, edges softened  {smooth,6:F2} ms, {1000 / smooth:F0} frames a second (at least {LeastFramesASecond})");
        Window.Close();
        GameLoop.Reset();
    }

    private static void StepGame() => GameLoop.Step(1 / 60f);

    private static double Measure(Action frame)
    {
        // One frame goes untimed, so that the first one after a switch of drawing or quality
        // doesn't count.
        frame();
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < FramesEach; i++) frame();
        return watch.Elapsed.TotalMilliseconds / FramesEach;
    }

    /// <summary>
    /// With seven rounds this is the element at index 3, which has three on either side; a single
    /// disturbed round can't move it far.
    /// </summary>
    private static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);

    private static string FindRoot()
    {
        // Climbs from the folder of the binaries until one holds the solution file. Above the
        // topmost folder the path becomes null, and Path.Combine throws.
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Orveline.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return folder;
    }

    private sealed class BareFrame
    {
        private readonly List<BareFigure> _figures;
        private readonly List<Vector3> _particles;
        private readonly Texture2D _background;
        private readonly Texture2D _dot;
        private readonly Raylib_cs.Shader _shader;
        private readonly Matrix4x4 _viewProjection;
        private readonly Vector3 _eye;

        internal BareFrame(SceneObject stage)
        {
            var renderers = stage.GetAllInChildren<SkinnedRenderer>().ToList();
            var systems = stage.GetAllInChildren<ParticleSystem>().ToList();
            _figures = renderers.ConvertAll(renderer => new BareFigure(renderer));
            // One entry for each particle that a system counts, at the position of the system
            // itself: a system with 30 gives the same place 30 times. The number of quads is what
            // matters here, not their spread.
            _particles = [.. systems.SelectMany(system => Enumerable.Repeat(system.Transform.Position, system.Count))];
            // Three indices make a triangle, and each shadow or particle quad adds two.
            Triangles = renderers.Sum(renderer => renderer.Mesh!.Indices.Count / 3) + 2 * (_figures.Count + _particles.Count);

            // The figures are hidden while the picture is taken, or they would be in the
            // background and be drawn a second time over it. They must come back afterwards, since
            // the game's own frame is measured with them.
            foreach (var renderer in renderers) renderer.Enabled = false;
            _background = Camera.Main!.TakePicture().OnCard;
            foreach (var renderer in renderers) renderer.Enabled = true;

            _dot = BasicTextures.Dot.OnCard;
            var text = Engine.Shader.Find("figure").Text;
            _shader = Raylib.LoadShaderFromMemory(text.VertexCode("STIFF_PARTS"), text.FragmentCode("STIFF_PARTS"));
            _eye = Camera.Main.Transform.Position;
            _viewProjection = Camera.Main.ViewOf(new Vector2(Width, Height)).ViewProjection;
        }

        internal int Triangles { get; }

        internal void Draw()
        {
            BarePicture.Begin();
            Raylib.DrawTexture(_background, 0, 0, Color.White);
            foreach (var figure in _figures) DrawDot(figure.Place, 110, 60, new Color(0, 0, 0, 150));
            // The background and shadows are still waiting in the library's batch. They have to be
            // drawn before the direct calls for the figures, or they would land on top of them.
            Rlgl.DrawRenderBatchActive();

            DrawFigures();

            Raylib.BeginBlendMode(BlendMode.Additive);
            foreach (var particle in _particles) DrawDot(particle, 12, 12, Color.Gold);
            Raylib.EndBlendMode();
            BarePicture.End();
        }

        private void DrawFigures()
        {
            // The figures hide one another by depth and are opaque; the quads before and after
            // them are blended and rely on their order. Both states are therefore set back at the
            // end.
            Rlgl.EnableDepthTest();
            Rlgl.DisableColorBlend();
            Rlgl.EnableShader(_shader.Id);
            var m = _viewProjection;
            // Rows leaves out the fourth column, but a projection needs it for the perspective
            // division, so it is added here as the fourth vector.
            BareFigure.Set(PlaceOf("viewProjection"), [.. BareFigure.Rows(m), new Vector4(m.M14, m.M24, m.M34, m.M44)]);
            SetLight("eye", _eye);
            SetLight("towardsSun", Vector3.Normalize(new Vector3(-0.50f, 0.88f, -0.30f)));
            SetLight("sunColour", new Vector3(1.55f, 1.30f, 1.02f));
            SetLight("skyColour", new Vector3(0.40f, 0.44f, 0.54f));
            SetLight("groundColour", new Vector3(0.36f, 0.24f, 0.16f));

            var (joints, team) = (PlaceOf("joints"), PlaceOf("_TeamColor"));
            foreach (var figure in _figures) figure.Draw(joints, team);

            Rlgl.DisableVertexArray();
            Rlgl.DisableShader();
            Rlgl.EnableColorBlend();
            Rlgl.DisableDepthTest();
        }

        private unsafe void SetLight(string name, Vector3 value) => Rlgl.SetUniform(PlaceOf(name), &value, (int)ShaderUniformDataType.Vec3, 1);

        private int PlaceOf(string name) => Raylib.GetShaderLocation(_shader, name);

        private void DrawDot(Vector3 place, int width, int height, Color colour)
        {
            var onScreen = Camera.Main!.WorldToScreen(place);
            // Screen positions count from the bottom and the rectangle from the top, hence the
            // subtraction; half the size centres it. A shadow of 110 x 60 at (640, 200) gets its
            // corner at (585, 490).
            var area = new Rectangle(onScreen.X - width / 2, Height - onScreen.Y - height / 2, width, height);
            Raylib.DrawTexturePro(_dot, new Rectangle(0, 0, _dot.Width, _dot.Height), area, default, 0, colour);
        }
    }
}
