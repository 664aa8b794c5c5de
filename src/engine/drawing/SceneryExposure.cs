using Raylib_cs;

namespace Orveline.Engine;

/// <summary>
/// Takes a picture of the scenery as the average of many, each with slightly other light and a slightly
/// shifted camera: soft shadows and smooth edges for free. The work comes in small steps, half a picture each.
/// </summary>
internal sealed class SceneryExposure : IDisposable
{
    private const int Pictures = 24;
    private const int Steps = 2 * Pictures;

    private readonly SceneryLight _light = new();
    private readonly PictureFilter _copy = new("copy");
    private readonly PictureFilter _lens = new("lens");
    private RenderPicture? _latest;
    private RenderPicture? _average;
    private int _stepsDone;

    /// <summary>What is being taken.</summary>
    internal ScenerySight Sight { get; private set; }

    internal bool IsDone => _stepsDone == Steps;

    internal void Start(in ScenerySight sight) => (Sight, _stepsDone) = (sight, 0);

    internal void Step(Painter painter, in CameraView view, Colour background, IReadOnlyList<ModelRenderer> scenery)
    {
        var (number, isUpperHalf) = (_stepsDone / 2, _stepsDone % 2 == 1);
        if (!isUpperHalf) _light.Aim(painter, scenery, number, Pictures);
        DrawHalf(painter, view, background, scenery, number, isUpperHalf);
        if (isUpperHalf) AddToAverage(number);
        _stepsDone++;
    }

    internal SceneryShot Finish()
    {
        Rlgl.DisableColorBlend();
        var shot = new SceneryShot(Sight, Develop(_lens), Develop(_copy));
        // The next one may be long in coming.
        Dispose();
        (Sight, _stepsDone) = (default, 0);
        return shot;
    }

    public void Dispose()
    {
        _latest?.Dispose();
        _average?.Dispose();
        (_latest, _average) = (null, null);
        _light.Dispose();
    }

    private RenderPicture Develop(PictureFilter filter)
    {
        var picture = new RenderPicture(_average!.Width, _average.Height);
        picture.Begin();
        filter.Apply(_average.Texture, Sight.Size);
        return picture;
    }

    private void DrawHalf(Painter painter, CameraView view, Colour background, IReadOnlyList<ModelRenderer> scenery, int number, bool isUpper)
    {
        var (width, height) = ((int)Sight.Size.X, (int)Sight.Size.Y);
        RenderPicture.Fit(ref _latest, width, height, hasDepth: true);
        _latest!.Begin();
        // The shifts make a disc a little wider than a pixel.
        painter.Begin(view.Shift(Spread.OnDisc(number * 5 % Pictures, Pictures) * 1.3f / Sight.Size), _light.SetOn);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(0, isUpper ? height / 2 : 0, width, isUpper ? height - height / 2 : height / 2);
        Painter.Clear(background);
        painter.Draw(scenery, DrawForm.Plain);
        Rlgl.DisableScissorTest();
    }

    private void AddToAverage(int number)
    {
        RenderPicture.Fit(ref _average, _latest!.Width, _latest.Height, isFine: true);
        _average!.Begin();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        _copy.Apply(_latest.Texture, weight: 1f / (number + 1));
    }
}
