using System.Globalization;
using System.Text;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// What the scripts call in the core, all in one class; its files go by subject. Almost every member passes
/// on to the part of the client that does the work, with the arguments in the scripts' order.
/// </summary>
[ScriptVisible]
public sealed partial class LuaCallCS
{
    // ---- Events ----

    /// <summary>Tells the core's listeners only: the scripts know already.</summary>
    public static void dispatchEventToCs(string type, object? data = null) =>
        GameFacade.instance.dispatchEventWith(type, data);

    public static void initOption(int index, string content)
    {
        Log.Info($"index={index} content={content}");
        GameFacade.instance.dispatch(SystemEventType.LUA_2_CS_SET_OPTION, new ChosenOption(index, content));
    }

    public static void setBindlerInput(string content) => GameFacade.instance.dispatch(SystemEventType.LUA_2_CS_SET_INPUT, content);

    public static void ClearOption(int index) => GameFacade.instance.dispatch(SystemEventType.LUA_2_CS_CLEAR_OPTION, index);

    // ---- Stored preferences ----

    public static void saveLocalString(string key, string value) => Preferences.Set(key, value);

    public static void saveLocalInt(string key, int value) => Preferences.Set(key, value);

    public static void saveLocalFloat(string key, float value) => Preferences.Set(key, value);

    public static void saveLocalBool(string key, bool value) => Preferences.Set(key, value ? 1 : 0);

    public static string getLocalString(string key) => Preferences.GetText(key);

    public static int getLocalInt(string key) => Preferences.GetInt(key);

    public static float getLocalFloat(string key) => Preferences.GetFloat(key);

    public static bool getLocalBool(string key) => Preferences.GetInt(key) != 0;

    // ---- Texts ----

    /// <summary>Fills "{0}", "{1}" and so on with the table's items.</summary>
    public static string stringFormat(string format, LuaTable args) => Util.GetStringFormat(format, args);

    /// <summary>
    /// Cuts a text that is too wide and ends it with "...". The length counts wide letters; letters of
    /// ASCII are half as wide.
    /// </summary>
    public static string cutReplaceStr(string text, int length)
    {
        var most = 2 * length;
        var width = 0;
        var taken = new StringBuilder();
        foreach (var letter in text.EnumerateRunes())
        {
            width += letter.IsAscii ? 1 : 2;
            if (width > most) break;
            taken.Append(letter);
        }

        return taken.Length == text.Length ? text : taken + "...";
    }

    // ---- The system ----

    /// <summary>Leaves the game after this frame.</summary>
    public static void quitGame() => Device.Current.Quit();

    /// <summary>Seconds since 1970, UTC, as text.</summary>
    public static string localSystemTime() => SystemTools.localSystemTime().ToString(CultureInfo.InvariantCulture);

    /// <inheritdoc cref="DeviceLanguage.number"/>
    public static uint GetSystemLanguage() => DeviceLanguage.number;
}
