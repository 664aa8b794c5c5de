using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>Lets a filled picture fill or empty itself over some time. An empty one stays empty; only the gallery shows it.</summary>
public class ImageFillAmountAnim : Component
{
    private Image _image = null!;
    private bool _isPlay;
    private float _timer;
    private float _duration = 60;
    private float _from;
    private float _to = 1;

    public void StartTime(int pFrom, int pTo, float pFillAmount, float pDuration)
    {
        (_from, _to, _duration, _timer) = (pFrom, pTo, pDuration, 0);
        _image.FillAmount = pFillAmount;
        _isPlay = true;
    }

    protected override void OnCreated() => _image = Object.Get<Image>()!;

    protected override void OnDisabled() => _isPlay = false;

    protected override void OnFrame(float seconds)
    {
        if (!_isPlay) return;

        _timer += seconds;
        if (_image.FillAmount > 0) _image.FillAmount = float.Lerp(_from, _to, Math.Clamp(_timer / _duration, 0, 1));
        if (_timer >= _duration) _isPlay = false;
    }
}
