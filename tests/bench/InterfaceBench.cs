/*
 * Compares three ways to fill the same grid: controls at rest, controls of which half get a new
 * text, and plain rectangles. Run builds the screen once, keeps its labels to change them, and
 * times the three in turns for five rounds. The best round of each is printed, as time per frame.
 * DrawBare repeats the grid's measures by hand, so a change to the cells, spacing or columns must
 * suit both.
 */
using System.Diagnostics;
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;
using Raylib_cs;

namespace Orveline.Bench;

/// <summary>
/// What a screen of 300 controls costs, at rest and while half of them show a new text in every frame,
/// beside the same rectangles and texts drawn by bare calls of the drawing library.
/// </summary>
public static class InterfaceBench
{
    private const int Controls = 300;
    private const int Columns = 15;
    private const int Frames = 60;

    private static readonly Vector2 CellSize = new(80, 32);

    public static void Run()
    {
        GameLoop.Reset();
        if (!Window.Open("bench", 1280, 720))
        {
            Console.WriteLine("There is no display: nothing can be drawn.");
            return;
        }

        Fonts.AddFolder("/usr/share/fonts/truetype");
        Fonts.Use(new FontFile("AveriaSerifGWF-Bold.ttf"));
        var labels = BuildScreen();
        var count = 0;
        // Starting from the largest value lets the first round replace it without a special case.
        var (atRest, changing, bare) = (TimeSpan.MaxValue, TimeSpan.MaxValue, TimeSpan.MaxValue);
        for (var round = 0; round < 5; round++)
        {
            atRest = Min(atRest, Measure(() => GameLoop.Step(1 / 60f)));
            changing = Min(changing, Measure(() =>
            {
                // The counter grows with each frame, so a changed label doesn't get the text it
                // already shows: label 2 goes from \"3 coins\" to \"4 coins\" as the counter goes
                // from 1 to 2. The step of two below picks 150 of the 300.
                count++;
                for (var i = 0; i < labels.Count; i += 2) labels[i].Content = $"{count + i} coins";
                GameLoop.Step(1 / 60f);
            }));
            bare = Min(bare, Measure(() => DrawBare(count++)));
        }

        Console.WriteLine(
            $"{Controls} controls: {atRest.TotalMilliseconds / Frames:F2} ms a frame at rest, {changing.TotalMilliseconds / Frames:F2} ms with "
            + $"{Controls / 2} new texts; bare calls: {bare.TotalMilliseconds / Frames:F2} ms");
        GameLoop.Reset();
        Window.Close();
    }

    private static List<Text> BuildScreen()
    {
        var canvas = new SceneObject("Canvas", isRect: true);
        canvas.Add<Canvas>();
        // 300 controls in 15 columns make 20 rows. With the spacing they take 1256 x 716, which
        // just fits the window of 1280 x 720.
        canvas.Add(new GridLayoutGroup { CellSize = CellSize, Spacing = new Vector2(4), Columns = Columns });

        var labels = new List<Text>();
        for (var i = 0; i < Controls; i++)
        {
            var button = new SceneObject("button", canvas, isRect: true);
            button.Add(new Orveline.Engine.UI.Image { Colour = new Colour(0.3f, 0.2f, 0.1f) });
            button.Add<Button>();
            var label = new SceneObject("label", button, isRect: true);
            label.Rect.Fill();
            labels.Add(label.Add(new Text { Content = $"{i} coins", FontSize = 14, Alignment = TextAlignment.MiddleCenter }));
        }

        return labels;
    }

    private static void DrawBare(int count)
    {
        BarePicture.Begin();
        for (var i = 0; i < Controls; i++)
        {
            // Control 17 is in row 1, column 2, and so starts at (168, 36); the 4 is the spacing
            // of the grid in BuildScreen.
            var (row, column) = Math.DivRem(i, Columns);
            var (x, y) = (column * ((int)CellSize.X + 4), row * ((int)CellSize.Y + 4));
            Raylib.DrawRectangle(x, y, (int)CellSize.X, (int)CellSize.Y, Color.Brown);
            // A letter is a quad, whatever is on it.
            var letters = $"{count + i} coins".Length;
            // The space counts as a letter too. \"12 coins\" gives eight quads, the last of which
            // ends 67 pixels into a cell of 80.
            for (var letter = 0; letter < letters; letter++) Raylib.DrawRectangle(x + 12 + 7 * letter, y + 9, 6, 12, Color.White);
        }

        BarePicture.End();
    }

    private static TimeSpan Min(TimeSpan a, TimeSpan b) => a < b ? a : b;

    /// <summary>
    /// Gives the time of all 60 frames together; Run divides it when printing.
    /// </summary>
    private static TimeSpan Measure(Action frame)
    {
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < Frames; i++) frame();
        return watch.Elapsed;
    }
}
