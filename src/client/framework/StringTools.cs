/*
 * Converts delimited or single texts into numbers, vectors, arrays and queues, and scrambles texts
 * with a repeating key. List parsing goes through toStringArray, which splits the text and decides
 * whether there is a list; a null from it passes on through the array and queue forms, while a
 * lone vector turns it into zero. The overloads that take an XML element fetch the attribute with
 * getNodeAttribute and hand its text to the string overload of the same purpose. Nothing is kept
 * between calls, so order matters only for combine, which changes its array.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Xml;
using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>
/// Turns texts into values: cells of tables, fields of server replies, and attributes of XML elements.
/// The text "0" stands for "no list". What is no number raises a format error.
/// </summary>
public static class StringTools
{
    public static string[]? toStringArray(string value, char delimiter)
    {
        var pieces = value.Split(delimiter);
        // Only a text that is exactly "0" gives null: "0,1" split at a comma gives two pieces, and
        // an empty text gives one empty piece, which the number parsers then reject. A list
        // holding just the number zero therefore can't be written as "0".
        return pieces is ["0"] ? null : pieces;
    }

    public static string[]? toArray(string value, char delimiter) => toStringArray(value, delimiter);

    public static int[]? toIntArray(string value, char delimiter) => toArray(value, delimiter, parseInt);

    public static uint[]? toUintArray(string value, char delimiter) => toArray(value, delimiter, parseUint);

    public static float[]? toFloatArray(string value, char delimiter) => toArray(value, delimiter, parseFloat);

    /// <summary>The zero vector unless the text has exactly two pieces.</summary>
    public static Vector2 toVector2(string value, char delimiter) =>
        toFloats(value, delimiter, 2) is [var x, var y] ? new Vector2(x, y) : Vector2.Zero;

    /// <summary>The zero vector unless the text has exactly three pieces.</summary>
    public static Vector3 toVector3(string value, char delimiter) =>
        toFloats(value, delimiter, 3) is [var x, var y, var z] ? new Vector3(x, y, z) : Vector3.Zero;

    /// <summary>The zero vector unless the text has exactly four pieces.</summary>
    public static Vector4 toVector4(string value, char delimiter) =>
        toFloats(value, delimiter, 4) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : Vector4.Zero;

    /// <summary>
    /// The first delimiter parts the vectors, the second their components, so the two must differ.
    /// With ';' and ',', "1,2;3" gives (1, 2) and the zero vector, as "3" has one component instead
    /// of two.
    /// </summary>
    public static Vector2[]? toVector2Array(string value, char delimiter1, char delimiter2) =>
        toArray(value, delimiter1, piece => toVector2(piece, delimiter2));

    public static Vector3[]? toVector3Array(string value, char delimiter1, char delimiter2) =>
        toArray(value, delimiter1, piece => toVector3(piece, delimiter2));

    public static Vector4[]? toVector4Array(string value, char delimiter1, char delimiter2) =>
        toArray(value, delimiter1, piece => toVector4(piece, delimiter2));

    /// <summary>
    /// The first piece of the text is the first to be dequeued.
    /// </summary>
    public static Queue<string>? toStringQueue(string value, char delimiter) => toQueue(toStringArray(value, delimiter));

    public static Queue<int>? toIntQueue(string value, char delimiter) => toQueue(toIntArray(value, delimiter));

    public static Queue<uint>? toUintQueue(string value, char delimiter) => toQueue(toUintArray(value, delimiter));

    public static Queue<float>? toFloatQueue(string value, char delimiter) => toQueue(toFloatArray(value, delimiter));

    /// <summary>
    /// XmlConvert reads the same way under every system culture; a number outside the range of int
    /// raises an overflow error.
    /// </summary>
    public static int toInt(string value) => XmlConvert.ToInt32(value);

    public static uint toUint(string value)
    {
        // This stricter check, digits only, just logs; the conversion below decides. " 5" is
        // logged and still read as 5, while "-1" is logged and then raises an error.
        if (!uint.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out _)) Log.Error(value);
        return XmlConvert.ToUInt32(value);
    }

    public static float toFloat(string value) => XmlConvert.ToSingle(value);

    /// <summary>"true" and "1", "false" and "0".</summary>
    public static bool toBoolean(string value) => XmlConvert.ToBoolean(value);

    /// <summary>The value of an attribute, which must be there and not be empty.</summary>
    public static string getNodeAttribute(XmlElement node, string name)
    {
        // GetAttribute gives an empty string for a missing attribute, so missing and empty are
        // treated alike here.
        var value = node.GetAttribute(name);
        return value.Length > 0 ? value : throw new ArgumentNullException($"XML 表里找不到属性:{name}");
    }

    public static string toString(XmlElement node, string name) => getNodeAttribute(node, name);

    public static int toInt(XmlElement node, string name) => toInt(getNodeAttribute(node, name));

    /// <summary>
    /// Goes through the check that logs, unlike the array and queue forms, which use parseUint.
    /// </summary>
    public static uint toUint(XmlElement node, string name) => toUint(getNodeAttribute(node, name));

    public static float toFloat(XmlElement node, string name) => toFloat(getNodeAttribute(node, name));

    public static bool toBoolean(XmlElement node, string name) => toBoolean(getNodeAttribute(node, name));

    /// <summary>
    /// An element without a list must still carry the attribute, with the text "0": leaving it out
    /// raises an error instead of giving null.
    /// </summary>
    public static string[]? toArray(XmlElement node, string name, char delimiter) =>
        toArray(getNodeAttribute(node, name), delimiter);

    public static int[]? toIntArray(XmlElement node, string name, char delimiter) =>
        toIntArray(getNodeAttribute(node, name), delimiter);

    public static uint[]? toUintArray(XmlElement node, string name, char delimiter) =>
        toUintArray(getNodeAttribute(node, name), delimiter);

    public static float[]? toFloatArray(XmlElement node, string name, char delimiter) =>
        toFloatArray(getNodeAttribute(node, name), delimiter);

    /// <summary>
    /// A missing attribute raises an error, but a wrong number of components quietly gives the zero
    /// vector.
    /// </summary>
    public static Vector2 toVector2(XmlElement node, string name, char delimiter) =>
        toVector2(getNodeAttribute(node, name), delimiter);

    public static Vector3 toVector3(XmlElement node, string name, char delimiter) =>
        toVector3(getNodeAttribute(node, name), delimiter);

    public static Vector4 toVector4(XmlElement node, string name, char delimiter) =>
        toVector4(getNodeAttribute(node, name), delimiter);

    public static Vector2[]? toVector2Array(XmlElement node, string name, char delimiter1, char delimiter2) =>
        toVector2Array(getNodeAttribute(node, name), delimiter1, delimiter2);

    public static Vector3[]? toVector3Array(XmlElement node, string name, char delimiter1, char delimiter2) =>
        toVector3Array(getNodeAttribute(node, name), delimiter1, delimiter2);

    public static Vector4[]? toVector4Array(XmlElement node, string name, char delimiter1, char delimiter2) =>
        toVector4Array(getNodeAttribute(node, name), delimiter1, delimiter2);

    public static Queue<string>? toStringQueue(XmlElement node, string name, char delimiter) =>
        toStringQueue(getNodeAttribute(node, name), delimiter);

    public static Queue<int>? toIntQueue(XmlElement node, string name, char delimiter) =>
        toIntQueue(getNodeAttribute(node, name), delimiter);

    public static Queue<uint>? toUintQueue(XmlElement node, string name, char delimiter) =>
        toUintQueue(getNodeAttribute(node, name), delimiter);

    public static Queue<float>? toFloatQueue(XmlElement node, string name, char delimiter) =>
        toFloatQueue(getNodeAttribute(node, name), delimiter);

    /// <summary>Hides a text from a glance. Not safe enough for passwords and tokens.</summary>
    public static byte[] TextEncrypt(string content, string key) => combine(Encoding.UTF8.GetBytes(content), key);

    /// <summary>Takes back <see cref="TextEncrypt"/>, changing the given bytes.</summary>
    public static string TextDecrypt(byte[] data, string key) => Encoding.UTF8.GetString(combine(data, key));

    /// <summary>
    /// Works both ways, since XOR with the same byte twice restores the value: 0x41 with key byte
    /// 0x13 gives 0x52, and 0x52 gives 0x41 again. The array passed in is overwritten and returned,
    /// so decrypting the same array a second time scrambles it again.
    /// </summary>
    private static byte[] combine(byte[] data, string key)
    {
        // Without a key byte, the remainder below would divide by zero.
        if (key.Length == 0) throw new ArgumentException("A key is needed", nameof(key));

        var keyBytes = Encoding.UTF8.GetBytes(key);
        // The key repeats over the data: with three key bytes, data byte 4 meets key byte 1. Bytes
        // are counted, not characters.
        for (var i = 0; i < data.Length; i++) data[i] ^= keyBytes[i % keyBytes.Length];
        return data;
    }

    /// <summary>
    /// One piece that can't be parsed fails the whole list; no partial array comes back.
    /// </summary>
    private static T[]? toArray<T>(string value, char delimiter, Converter<string, T> parse) =>
        toStringArray(value, delimiter) is { } pieces ? Array.ConvertAll(pieces, parse) : null;

    /// <summary>
    /// Keeps "no list" as null, so callers must check before they dequeue.
    /// </summary>
    private static Queue<T>? toQueue<T>(T[]? items) => items == null ? null : new Queue<T>(items);

    /// <summary>The numbers, if there are as many as expected: other texts are not even read as numbers.</summary>
    private static float[]? toFloats(string value, char delimiter, int count) =>
        toStringArray(value, delimiter) is { } pieces && pieces.Length == count
            ? Array.ConvertAll(pieces, parseFloat)
            : null;

    private static int parseInt(string piece) => int.Parse(piece, CultureInfo.InvariantCulture);

    /// <summary>
    /// A negative number such as "-1" raises an overflow error, not a format error.
    /// </summary>
    private static uint parseUint(string piece) => uint.Parse(piece, CultureInfo.InvariantCulture);

    /// <summary>
    /// The style leaves out thousands separators, which the overload without a style allows: "1,5"
    /// raises a format error instead of being read as 15.
    /// </summary>
    private static float parseFloat(string piece) => float.Parse(piece, NumberStyles.Float, CultureInfo.InvariantCulture);
}
