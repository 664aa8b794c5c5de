using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Stands on the top node of every effect template: says how long it shows by itself, and how it ends. What must
/// vanish at the end (a flying arrow) is listed; the rest (its trail) stays for a while.
/// </summary>
public sealed class EffectBindler : Component, IMarksEffect
{
    // Of all effects: it is worth a line only when the player has changed it.
    private static string? _toldLanguage;

    /// <summary>Vanish the moment the effect ends.</summary>
    public SceneObject[] hideObjects { get; set; } = [];

    /// <summary>How long the rest stays then, in seconds.</summary>
    public float delayHideTime { get; set; }

    /// <summary>In seconds, for rows that give no time.</summary>
    public float lifeTime { get; set; }

    /// <summary>Parts with texts in them; found by themselves unless given.</summary>
    public EffectChangeLanguageMulti[] needChanges { get; set; } = [];

    public void play()
    {
        Timmer.instance.removeDelayCallBack(onHidden);
        foreach (var part in hideObjects) part.SetActive(true);
    }

    public void stop(CallBack cb)
    {
        if (delayHideTime <= 0)
        {
            cb(null);
            return;
        }

        foreach (var part in hideObjects) part.SetActive(false);
        Timmer.instance.addDelayCallBack(delayHideTime, onHidden, cb);
    }

    /// <summary>Puts the pictures of a fetter and its level on a head effect.</summary>
    /// <param name="isUp">Above 0 it was gained, below 0 lost.</param>
    public void setHeadData(Texture? fetter, Texture? lv, int isUp, uint level)
    {
        if (isUp > 0 && find("UI_jiban_1/A") is { } icon && find("UI_jiban_1/B") is { } number)
        {
            icon.MainTexture = fetter;
            number.MainTexture = lv;
        }
        else if (isUp < 0 && find("A") is { } lostIcon)
        {
            lostIcon.MainTexture = fetter;
            Object.Child("B")?.SetActive(level != 0);
            if (level != 0 && find("B") is { } lostNumber) lostNumber.MainTexture = lv;
        }

        Material? find(string path) => Object.Child(path)?.Get<Renderer>()?.Material;
    }

    protected override void OnEnabled()
    {
        if (needChanges.Length == 0) needChanges = [.. Object.GetAllInChildren<EffectChangeLanguageMulti>(includesInactive: true)];
        // The scripts know the language.
        if (needChanges.Length == 0 || CsCallLua.host == null) return;

        var language = CsCallLua.GetCurrentLanguage();
        if (language != _toldLanguage) Log.Warning($"================> 当前语言类型：{language}");
        _toldLanguage = language;
        var languageType = language == "" ? 1 : int.Parse(language, CultureInfo.InvariantCulture);
        foreach (var part in needChanges) part.checkLanguageImg(languageType);
    }

    private void onHidden(object? data) => ((CallBack)data!)(null);
}
