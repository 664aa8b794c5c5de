using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Text;
using Orveline.Client.Framework;
using Orveline.Engine;
using Orveline.Engine.UI;

namespace Orveline.Client;

/// <summary>How a line of <see cref="SystemTools.Log"/> matters; other numbers are information.</summary>
[ScriptVisible]
public enum LogType
{
    Error = 0,
    Warning = 2,
    Log = 3,
}

/// <summary>
/// Reads cells of the scripts' tables, and small tools that the scripts share with the core.
/// <para>
/// A cell is read by its text: the number 3 and the text "3" are both an integer, 2.5 is none.
/// A missing cell or one that doesn't parse raises an error, so a row is read whole or not at all.
/// Lists and vectors may be missing.
/// </para>
/// </summary>
[ScriptVisible]
public static class SystemTools
{
    private static readonly Dictionary<string, Texture> _textures = [];

    static SystemTools() => Singletons.OnReset(_textures.Clear);

    // ---- Cells ----

    public static int toInt(LuaTable table, string key) => parse(table, key, parseInt);

    public static uint toUint(LuaTable table, string key) => parse(table, key, parseUint);

    public static long toLong(LuaTable table, string key) => parse(table, key, parseLong);

    public static float toFloat(LuaTable table, string key) => parse(table, key, parseFloat);

    public static string toString(LuaTable table, string key) => parse(table, key, text => text);

    /// <summary>True only for 1; a Lua "true" is not.</summary>
    public static bool toBool(LuaTable table, string key) => toString(table, key) == "1";

    // ---- Lists: none for a cell that is missing, no table or empty. Without a key the table is the list itself. ----

    public static int[]? toIntArray(LuaTable table, string? key) => toArray(table, key, parseInt);

    public static uint[]? toUintArray(LuaTable table, string? key) => toArray(table, key, parseUint);

    public static long[]? toLongArray(LuaTable table, string? key) => toArray(table, key, parseLong);

    public static float[]? toFloatArray(LuaTable table, string? key) => toArray(table, key, parseFloat);

    /// <summary>Also none when the first text is empty.</summary>
    public static string[]? toStringArray(LuaTable table, string? key) =>
        toArray(table, key, text => text) is { } texts && texts[0] != "" ? texts : null;

    /// <summary>A list of lists of texts.</summary>
    public static string[][]? toStringArray2(LuaTable table, string? key)
    {
        if (itemsOf(table, key) is not { } items || textOf(items[0]) == "") return null;

        return Array.ConvertAll(items, item => item is LuaTable texts
            ? Array.ConvertAll(texts.Items(), textOf)
            : throw new FormatException($"{key}: a list of lists expected, found \"{textOf(item)}\""));
    }

    public static Vector2? toVector2(LuaTable table, string key) =>
        toVector(table, key, 2, "转换vector2错误，数组长度应该是2个") is [var x, var y] ? new Vector2(x, y) : null;

    public static Vector3? toVector3(LuaTable table, string key) =>
        toVector(table, key, 3, "转换vector3错误，数组长度应该是3个") is [var x, var y, var z] ? new Vector3(x, y, z) : null;

    public static Vector4? toVector4(LuaTable table, string key) =>
        toVector(table, key, 4, "转换vector4错误，数组长度应该是4个") is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : null;

    // ---- Scene objects ----

    /// <summary>Puts an object into its parent, at the parent's place, size and layer.</summary>
    public static void addToParent(SceneObject child, SceneObject? parent)
    {
        child.Transform.SetParent(parent?.Transform, keepsWorldPose: false);
        child.Transform.LocalPosition = Vector3.Zero;
        child.Transform.LocalRotation = Quaternion.Identity;
        child.Transform.LocalScale = Vector3.One;
        if (parent != null) child.Layer = parent.Layer;
    }

    /// <summary>Lets an object fill the shared root of the interface.</summary>
    public static void addToUIRoot(SceneObject child)
    {
        addToParent(child, BindlerCommon.instance.uiRoot?.Object);
        (child.Transform as RectTransform)?.Fill();
    }

    public static string getFullPath(Transform transform) => "/" + transform.Object.Path;

    public static Vector3 getPointBetweenTwoPoint(Vector3 start, Vector3 end, float percent) =>
        start + (end - start) * percent;

    // Touches are locked by the scripts' own panels. These calls stay for scripts that still make them.

    public static void addCurrentTouchEnableObject(SceneObject? go)
    {
    }

    public static void addCurrentTouchEnableObjects(List<SceneObject>? objects)
    {
    }

    public static void removeCurrentTouchEnableObject(SceneObject? go)
    {
    }

    public static void removeCurrentTouchEnableObjects(List<SceneObject>? objects)
    {
    }

    public static void clearCurrentTouchEnableObjects()
    {
    }

    // ---- Pictures ----

    /// <summary>A sprite's part of its atlas as a texture of its own, made once for each sprite name.</summary>
    public static Texture? SpriteTotexture2D(Sprite? sprite)
    {
        if (sprite == null) return null;
        if (_textures.TryGetValue(sprite.Name, out var known)) return known;

        var (left, top) = ((int)sprite.Area.X, (int)sprite.Area.Y);
        var (width, height) = ((int)sprite.Area.Width, (int)sprite.Area.Height);
        var pixels = new byte[width * height * 4];
        for (var row = 0; row < height; row++)
        {
            var from = ((top + row) * sprite.Texture.Width + left) * 4;
            sprite.Texture.Pixels.AsSpan(from, width * 4).CopyTo(pixels.AsSpan(row * width * 4));
        }

        return _textures[sprite.Name] = new Texture(sprite.Name, width, height, pixels);
    }

    public static void clearBufferTexture()
    {
        foreach (var texture in _textures.Values) Assets.Unload(texture);
        _textures.Clear();
    }

    /// <summary>A picture of what the main camera sees, as large as the screen.</summary>
    public static Texture? cameraShot() => Camera.Main?.TakePicture();

    // ---- The pointer ----

    /// <summary>All that lies under the pointer, the topmost first; none when there is nothing.</summary>
    public static SceneObject[]? getUiRaycastObjects()
    {
        var hits = EventSystem.CastAll(Input.PointerPosition);
        return hits.Count == 0 ? null : [.. hits.Select(hit => hit.Object)];
    }

    public static List<PointerHit> passRaycastAllEvent(PointerEvent eventData) => EventSystem.CastAll(eventData.Position);

    /// <summary>Passes a click on to what lies below the object that got it.</summary>
    public static void passEvent() =>
        passEvent<IPointerClickHandler>(EventSystem.Pointer, (handler, pointer) => handler.OnPointerClick(pointer));

    /// <summary>
    /// Tells every object under the pointer of an event, but for the one that is being told already,
    /// down to <paramref name="stopObject"/>.
    /// </summary>
    public static void passEvent<T>(PointerEvent eventData, Action<T, PointerEvent> handler, SceneObject? stopObject = null)
        where T : class
    {
        foreach (var hit in EventSystem.CastAll(eventData.Position))
        {
            if (hit.Object == eventData.Pointed) continue;
            EventSystem.Deliver<T>(hit.Object, target => handler(target, eventData));
            if (stopObject != null && hit.Object == stopObject) return;
        }
    }

    // ---- Time ----

    /// <summary>Seconds since 1970, UTC.</summary>
    public static long getTimeStamp() => (long)Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds);

    public static long localSystemTime() => getTimeStamp();

    /// <summary>Milliseconds since 1970 by the local clock: for intervals.</summary>
    public static long getTimeStampWithMilliseconds() => (long)Math.Round((DateTime.Now - DateTime.UnixEpoch).TotalMilliseconds);

    // ---- Files, log and clipboard ----

    /// <summary>The file's MD5; when it can't be read, what went wrong.</summary>
    public static string GetMD5HashFromFile_32bit(string file) => digest(file, hash => hash);

    /// <summary>The middle half of the file's MD5; when it can't be read, what went wrong.</summary>
    public static string GetMD5HashFromFile_16bit(string file) => digest(file, hash => hash[4..12]);

    public static void copyText(string text) => Device.Current.Clipboard = text;

    public static void Log(string title, string content, int logType)
    {
        var line = title + content;
        if (logType == (int)LogType.Error) Engine.Log.Error(line);
        else if (logType == (int)LogType.Warning) Engine.Log.Warning(line);
        else Engine.Log.Info(line);
    }

    /// <summary>Logs who called whom up to here.</summary>
    public static void stackTrace()
    {
        var text = new StringBuilder();
        foreach (var frame in new StackTrace(1, fNeedFileInfo: true).GetFrames())
        {
            var method = frame.GetMethod();
            text.Append("\r\n FileName=").Append(frame.GetFileName())
                .Append(" fullname=").Append(method?.DeclaringType?.FullName)
                .Append(" function=").Append(method?.Name)
                .Append(" FileLineNumber=").Append(frame.GetFileLineNumber());
        }

        Engine.Log.Info(text.ToString());
    }

    // ---- How cells are read ----

    private static int parseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static uint parseUint(string text) => uint.Parse(text, CultureInfo.InvariantCulture);

    private static long parseLong(string text) => long.Parse(text, CultureInfo.InvariantCulture);

    private static float parseFloat(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static string textOf(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private static T parse<T>(LuaTable table, string key, Func<string, T> parseText)
    {
        var value = table[key] ?? throw new FormatException($"{key}: missing");
        return parse(key, value, parseText);
    }

    private static T parse<T>(string? key, object? value, Func<string, T> parseText)
    {
        var text = textOf(value);
        try
        {
            return parseText(text);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw new FormatException($"{key}: \"{text}\" is no {typeof(T).Name}", error);
        }
    }

    private static T[]? toArray<T>(LuaTable table, string? key, Func<string, T> parseText) =>
        itemsOf(table, key) is { } items ? Array.ConvertAll(items, item => parse(key, item, parseText)) : null;

    private static object?[]? itemsOf(LuaTable table, string? key)
    {
        var list = key == null ? table : table[key] as LuaTable;
        return list?.Items() is { Length: > 0 } items ? items : null;
    }

    private static float[]? toVector(LuaTable table, string key, int count, string problem)
    {
        var parts = toFloatArray(table, key);
        if (parts != null && parts.Length != count)
        {
            Engine.Log.Error(problem);
            return null;
        }

        return parts;
    }

    private static string digest(string file, Func<byte[], byte[]> part)
    {
        try
        {
            return Convert.ToHexStringLower(part(GameFiles.Digest(file)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.Message;
        }
    }
}
