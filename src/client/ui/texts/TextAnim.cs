using System.Collections;
using System.Globalization;
using System.Numerics;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>
/// Lets a number roll to its new value, digit by digit. Each digit has two labels in the template: one is seen,
/// the other rolls in. They show the digits as their sprites 0 to 9.
/// </summary>
[ScriptVisible]
public class TextAnim : Component
{
    private readonly List<Tween> _tweener = [];

    private Vector2[] _numbersPos = [];
    private Vector2[] _unactiveNumbersPos = [];
    private Vector2 _numberSize;
    private Routine? _counting;

    // The number on the screen, and where the present change comes from and goes to.
    private int _curNumber;
    private int _fromNumber;
    private int _toNumber;
    private int _speed;

    // Stays set after a change was stopped: the next one in the same direction goes on from there.
    private bool _isJumping;

    /// <summary>The labels that are seen, the units first.</summary>
    public List<RichText> _numbers { get; set; } = [];

    /// <summary>The labels that roll in, as many.</summary>
    public List<RichText> _unactiveNumbers { get; set; } = [];

    /// <summary>Seconds for a whole change.</summary>
    public float duration { get; set; } = 1.5f;

    /// <summary>Seconds for one step of counting.</summary>
    public float _rollingDuration { get; set; } = 0.05f;

    /// <summary>Seconds that each digit begins to roll after the one before.</summary>
    public float _delay { get; set; } = 0.008f;

    /// <summary>Called when a change has reached its end, and not when it was stopped.</summary>
    public Action? OnComplete { get; set; }

    public float different { get; private set; }

    /// <summary>Where the number is going; setting it lets it roll there.</summary>
    public int number
    {
        get => _toNumber;
        set
        {
            if (value != _toNumber) Change(_curNumber, value);
        }
    }

    public void Change(int from, int to)
    {
        (from, to) = (fit(from), fit(to));
        if (_counting is { IsDone: false } && from == _fromNumber && to == _toNumber) return;

        var goesOn = _isJumping && from == _toNumber && (to > from && different > 0 || to < from && different < 0);
        if (!goesOn) _curNumber = _fromNumber = from;
        _toNumber = to;
        placeDigits();

        different = _toNumber - _fromNumber;
        _speed = (int)MathF.Ceiling(different / (duration / _rollingDuration));
        if (_speed == 0) _speed = different > 0 ? 1 : -1;
        SetNumber(_curNumber, false);
        _isJumping = true;
        _counting?.Stop();
        _counting = StartRoutine(count());
    }

    /// <summary>Rolls from where the number was going to a new one.</summary>
    public void RefreshNum(int pNum)
    {
        stop();
        if (IsActiveAndEnabled) Change(_toNumber, pNum);
    }

    /// <summary>Shows a number at once.</summary>
    public void ShowNum(int pNum)
    {
        stop();
        if (!IsActiveAndEnabled) return;

        _curNumber = _toNumber = fit(pNum);
        placeDigits();
        SetNumber(_toNumber, false);
    }

    public void SetNumber(int v, bool isTween)
    {
        if (isTween) finishRolls();
        var digits = v.ToString(CultureInfo.InvariantCulture);
        for (var i = 0; i < _numbers.Count; i++)
        {
            var text = $"<sprite={(i < digits.Length ? digits[^(i + 1)] : '0')}>";
            if (isTween) roll(i, text);
            else _numbers[i].Content = text;
        }
    }

    public void SlotTween(RichText text, float endValue, float delay)
    {
        var end = text.Rect.AnchoredPosition with { Y = endValue };
        _tweener.Add(Tweens.AnchoredMove(text.Rect, end, _rollingDuration - delay).SetDelay(delay));
    }

    /// <summary>Rolls from 1 to 2, for developers.</summary>
    public void TestChange()
    {
        Log.Info($"{Chance.Range(1, 200)}");
        Change(1, 2);
    }

    protected override void OnCreated()
    {
        if (_numbers.Count == 0 || _unactiveNumbers.Count == 0) return;

        _numberSize = _numbers[0].Rect.Size;
        _numbersPos = [.. _numbers.Select(label => label.Rect.AnchoredPosition)];
        _unactiveNumbersPos = [.. _unactiveNumbers.Select(label => label.Rect.AnchoredPosition)];
    }

    /// <summary>Shows where it was going when it was switched off.</summary>
    protected override void OnEnabled()
    {
        if (_curNumber != _toNumber) ShowNum(_toNumber);
    }

    protected override void OnDisabled() => stop();

    /// <summary>No less than 0, and no more than the digits can show.</summary>
    private int fit(int value) => (int)Math.Clamp(value, 0, Math.Min(int.MaxValue, Math.Pow(10, _numbers.Count) - 1));

    private IEnumerator count()
    {
        while (true)
        {
            _curNumber = _speed > 0 ? Math.Min(_curNumber + _speed, _toNumber) : Math.Max(_curNumber + _speed, _toNumber);
            SetNumber(_curNumber, true);
            if (_curNumber == _toNumber) break;
            yield return Wait.Seconds(_rollingDuration);
        }

        _isJumping = false;
        OnComplete?.Invoke();
    }

    /// <summary>Lets a digit roll out and its new value in: upwards when counting up.</summary>
    private void roll(int slot, string text)
    {
        var (shown, coming) = (_numbers[slot], _unactiveNumbers[slot]);
        var way = _speed < 1 ? -_numberSize.Y : _numberSize.Y;
        coming.Content = text;
        coming.Rect.AnchoredPosition = coming.Rect.AnchoredPosition with { Y = -way };
        shown.Rect.AnchoredPosition = coming.Rect.AnchoredPosition with { Y = 0 };
        if (coming.Content == shown.Content) return;

        SlotTween(shown, way, _delay * slot);
        SlotTween(coming, 0, _delay * slot);
        (_numbers[slot], _unactiveNumbers[slot]) = (coming, shown);
    }

    /// <summary>Shows as many digits as the number has, at the places of the last ones.</summary>
    private void placeDigits()
    {
        var count = _toNumber.ToString(CultureInfo.InvariantCulture).Length;
        for (var i = 0; i < _numbers.Count; i++)
        {
            var isShown = i < count;
            _numbers[i].Object.SetActive(isShown);
            _unactiveNumbers[i].Object.SetActive(isShown);
            if (!isShown) continue;

            var place = _numbers.Count - count + i;
            _numbers[i].Rect.AnchoredPosition = _numbersPos[place];
            _unactiveNumbers[i].Rect.AnchoredPosition = _unactiveNumbersPos[place];
        }
    }

    private void stop()
    {
        _counting?.Stop();
        _counting = null;
        finishRolls();
    }

    private void finishRolls()
    {
        foreach (var tween in _tweener) tween.Finish();
        _tweener.Clear();
    }
}
