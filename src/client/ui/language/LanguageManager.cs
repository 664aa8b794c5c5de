using System.Globalization;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Texts and pictures in the player's language. A picture with a text in it exists once for each language:
/// its name begins with the language's prefix, and an underscore follows. Labels and images that show such
/// things register here, and follow when the scripts change the language.
/// </summary>
[ScriptVisible]
public class LanguageManager
{
    private static int? _chosenLanguage;
    private static Dictionary<int, LanguageMenu>? _LanguageMenuDic;
    private static Dictionary<string, LanguageData>? _LanguageDataDic;

    /// <summary>Atlases on their way, with those who wait for them.</summary>
    private static readonly Dictionary<string, List<LoadCallBack>> _atlasRequests = [];

    static LanguageManager() => Singletons.OnReset(() =>
    {
        (_chosenLanguage, _LanguageMenuDic, _LanguageDataDic) = (null, null, null);
        _textMultiList.Clear();
        _ImgMultiDic.Clear();
        forgetAtlases();
    });

    /// <summary>Number of the language, see <see cref="LanguageType"/>; that of the system until one is chosen.</summary>
    public static int _language
    {
        get => _chosenLanguage ??= (int)DeviceLanguage.number;
        set => _chosenLanguage = value;
    }

    /// <summary>Prefixes of the languages, in the order of the menu.</summary>
    public static List<string> _languageType { get; } = [];

    public static List<TextMulti> _textMultiList { get; } = [];

    /// <summary>Images by what follows the prefix in the names of their atlases.</summary>
    public static Dictionary<string, List<ImageMulti>> _ImgMultiDic { get; } = [];

    /// <summary>Atlases that are there.</summary>
    public static List<string> _imageAtalsList { get; } = [];

    public static int _maxLangNum { get; set; } = 3;

    /// <summary>Reads the tables and listens for a change of language.</summary>
    public void init()
    {
        initLua();
        Facade.instance.listen(SystemEventType.CHANGE_LANGUAGE, OnChangeLanguage);
    }

    public void initLua()
    {
        // After a restart the tables may be others, and no picture is loaded any more.
        forgetAtlases();
        _LanguageMenuDic = LanguageTables.readMenu();
        _languageType.Clear();
        _languageType.AddRange(_LanguageMenuDic.Values.Select(menu => menu.prefix));
        _LanguageDataDic = LanguageTables.readTexts(_LanguageMenuDic);
    }

    public void RemoveEvent()
    {
        Facade.instance.unlisten(SystemEventType.CHANGE_LANGUAGE, OnChangeLanguage);
    }

    public static string getStringBy(string id)
    {
        if (_LanguageDataDic == null) return "";
        if (_languageType.Count < _language) return $"_maxLangNum error: {_maxLangNum}";
        return _LanguageDataDic.TryGetValue(id, out var text) ? text.strArr[_language - 1] : "getStringBy Error,No Exist ID!";
    }

    public static void addTextMultiToList(TextMulti textMulti) => _textMultiList.Add(textMulti);

    public static void removeTextMulti(TextMulti textEx) => _textMultiList.Remove(textEx);

    /// <summary>Shows everything that is registered in the language of now.</summary>
    public static void refresh()
    {
        foreach (var text in _textMultiList.ToArray()) text.refresh();
        if (_LanguageMenuDic == null) return;

        foreach (var (key, images) in _ImgMultiDic)
        {
            requestAtlas($"{prefix}_{key}", _ =>
            {
                foreach (var image in images) image.Refresh();
            });
        }
    }

    /// <summary>Registers an image; the callback comes when the atlas of the present language is there.</summary>
    public static void addImgMultiToList(string pMainTexture, ImageMulti pImageMuti, LoadCallBack pLoadComple)
    {
        var parts = pMainTexture.Split('_');
        if (parts.Length < 2 || _LanguageMenuDic == null) return;

        if (!_ImgMultiDic.TryGetValue(parts[1], out var images)) _ImgMultiDic[parts[1]] = images = [];
        images.Add(pImageMuti);
        requestAtlas(pMainTexture.Replace(parts[0], prefix, StringComparison.Ordinal), pLoadComple);
    }

    public static void removeImgMulti(ImageMulti pImageMuti)
    {
        foreach (var images in _ImgMultiDic.Values) images.Remove(pImageMuti);
    }

    /// <summary>Whether the present language's form of an atlas can be used; if not, it is loaded and the callback comes.</summary>
    public static bool CheckAtals(string pMainTexture, LoadCallBack pLoadComple)
    {
        if (inThisLanguage(pMainTexture) is not { } atlas)
        {
            Log.Info("图集命名前缀不包含在语言类型");
            return true;
        }

        if (_imageAtalsList.Contains(atlas)) return true;
        requestAtlas(atlas, pLoadComple);
        return false;
    }

    /// <summary>The present language's form of a picture, if it is loaded.</summary>
    public static Sprite? GetSpriteBy(string pResultPath)
    {
        if (_languageType.Count < _language) return null;
        if (inThisLanguage(pResultPath) is { } path) return AssetsManager.instance.getAssetsByPath(path) as Sprite;

        Log.Info("图片命名前缀不包含在语言类型");
        return null;
    }

    private static string prefix => _LanguageMenuDic![_language].prefix;

    /// <summary>The name with the present language's prefix; null when it begins with none.</summary>
    private static string? inThisLanguage(string name)
    {
        var first = name.Split('_')[0];
        return first != name && _languageType.Contains(first) && _LanguageMenuDic != null
            ? name.Replace(first, prefix, StringComparison.Ordinal)
            : null;
    }

    private void OnChangeLanguage(string number)
    {
        if (!int.TryParse(number, CultureInfo.InvariantCulture, out var language) || _LanguageMenuDic?.ContainsKey(language) != true)
        {
            Log.Error($"ChangeLanguage: there is no language \"{number}\"");
            return;
        }

        _language = language;
        refresh();
    }

    private static void requestAtlas(string atlas, LoadCallBack callBack)
    {
        if (_imageAtalsList.Contains(atlas))
        {
            callBack(true);
            return;
        }

        if (_atlasRequests.TryGetValue(atlas, out var waiting))
        {
            waiting.Add(callBack);
            return;
        }

        if (CsCallLua.getResourcePath(atlas) == null)
        {
            Log.Error($"找不到资源路径,资源id:{atlas}");
            return;
        }

        _atlasRequests[atlas] = [callBack];
        Mediator.loadResourceByIds(_ => onAtlasLoaded(atlas), LoadPanelType.NONE, 0, atlas);
    }

    private static void onAtlasLoaded(string atlas)
    {
        if (!_atlasRequests.Remove(atlas, out var waiting)) return;

        // One that failed is asked for again the next time.
        if (AssetsManager.instance.getAssetsById(atlas) != null) _imageAtalsList.Add(atlas);
        foreach (var callBack in waiting) callBack(true);
    }

    private static void forgetAtlases()
    {
        _imageAtalsList.Clear();
        _atlasRequests.Clear();
    }
}
