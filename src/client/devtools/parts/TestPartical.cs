using System.Globalization;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client.DevTools;

/// <summary>Shows one of several effects by the number that is typed in, for three seconds.</summary>
public sealed class TestPartical : Component
{
    private const float Seconds = 3;

    private int index;

    public List<SceneObject> particals { get; set; } = [];

    public InputField? inputField { get; set; }

    protected override void OnStart() => inputField!.Ended = inputend;

    private void inputend(string text)
    {
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out var number) || number < 0 || number >= particals.Count) return;

        index = number;
        particals[index].SetActive(true);
        Tweens.After(this, Seconds, playend);
    }

    private void playend() => particals[index].SetActive(false);
}
