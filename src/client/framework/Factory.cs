/*
 * Passes each call straight on, to StringTools for parsing and to the shared XmlManager for
 * documents, and holds no state of its own. The members are static, so a derived class calls them
 * by their bare names and cannot override them. Most parsers come in pairs: one takes a node and a
 * name, the other the text itself. Nothing is checked or caught here, so an exception from either
 * helper reaches the caller, and a change of parsing rules belongs in StringTools.
 */
using System.Numerics;
using System.Xml;

namespace Orveline.Client.Framework;

/// <summary>
/// Base of the classes that build game objects from configured values: it gives them the parsers of
/// <see cref="StringTools"/> and the documents of <see cref="XmlManager"/> as their own.
/// </summary>
public abstract class Factory
{
    /// <summary>
    /// The result may be null, unlike that of the overload by path, so callers that use an id must
    /// check before they read nodes.
    /// </summary>
    public static XmlDocument? getXmlDocument(int id) => XmlManager.instance.getXmlDocument(id);

    public static XmlDocument getXmlDocument(string path) => XmlManager.instance.getXmlDocument(path);

    /// <summary>
    /// Acts on the same shared manager that the lookups ask, not on something this factory owns:
    /// other users of the id are concerned too. Only an id is accepted, there is no counterpart for
    /// a path.
    /// </summary>
    public static void deleteXmlDocument(int id) => XmlManager.instance.deleteXmlDocument(id);

    public static string toString(XmlElement node, string name) => StringTools.toString(node, name);

    public static uint toUint(XmlElement node, string name) => StringTools.toUint(node, name);

    public static uint toUint(string value) => StringTools.toUint(value);

    public static float toFloat(XmlElement node, string name) => StringTools.toFloat(node, name);

    public static float toFloat(string value) => StringTools.toFloat(value);

    public static int toInt(XmlElement node, string name) => StringTools.toInt(node, name);

    public static int toInt(string value) => StringTools.toInt(value);

    public static bool toBoolean(XmlElement node, string name) => StringTools.toBoolean(node, name);

    public static bool toBoolean(string value) => StringTools.toBoolean(value);

    /// <summary>
    /// Null is a possible result here and in the other array and queue parsers, so check before
    /// looping or taking the length.
    /// </summary>
    public static string[]? toArray(XmlElement node, string name, char delimiter) =>
        StringTools.toArray(node, name, delimiter);

    /// <summary>
    /// The target is named toStringArray, while the node overload calls toArray: a change to one in
    /// StringTools does not by itself change the other.
    /// </summary>
    public static string[]? toArray(string value, char delimiter) => StringTools.toStringArray(value, delimiter);

    public static float[]? toFloatArray(XmlElement node, string name, char delimiter) =>
        StringTools.toFloatArray(node, name, delimiter);

    public static float[]? toFloatArray(string value, char delimiter) => StringTools.toFloatArray(value, delimiter);

    public static int[]? toIntArray(XmlElement node, string name, char delimiter) =>
        StringTools.toIntArray(node, name, delimiter);

    public static int[]? toIntArray(string value, char delimiter) => StringTools.toIntArray(value, delimiter);

    public static uint[]? toUintArray(XmlElement node, string name, char delimiter) =>
        StringTools.toUintArray(node, name, delimiter);

    public static uint[]? toUintArray(string value, char delimiter) => StringTools.toUintArray(value, delimiter);

    /// <summary>
    /// Both delimiters are plain characters and are handed on in the order given. Swapping them
    /// still compiles, so keep the order that StringTools expects.
    /// </summary>
    public static Vector2[]? toVector2Array(XmlElement node, string name, char delimiter1, char delimiter2) =>
        StringTools.toVector2Array(node, name, delimiter1, delimiter2);

    public static Vector2[]? toVector2Array(string value, char delimiter1, char delimiter2) =>
        StringTools.toVector2Array(value, delimiter1, delimiter2);

    public static Vector3[]? toVector3Array(XmlElement node, string name, char delimiter1, char delimiter2) =>
        StringTools.toVector3Array(node, name, delimiter1, delimiter2);

    public static Vector3[]? toVector3Array(string value, char delimiter1, char delimiter2) =>
        StringTools.toVector3Array(value, delimiter1, delimiter2);

    public static Vector4[]? toVector4Array(XmlElement node, string name, char delimiter1, char delimiter2) =>
        StringTools.toVector4Array(node, name, delimiter1, delimiter2);

    public static Vector4[]? toVector4Array(string value, char delimiter1, char delimiter2) =>
        StringTools.toVector4Array(value, delimiter1, delimiter2);

    /// <summary>
    /// A single vector needs just one delimiter. The result is a plain struct and cannot be null,
    /// so callers have no null to test for, as they have with the arrays.
    /// </summary>
    public static Vector2 toVector2(XmlElement node, string name, char delimiter) =>
        StringTools.toVector2(node, name, delimiter);

    public static Vector2 toVector2(string value, char delimiter) => StringTools.toVector2(value, delimiter);

    public static Vector3 toVector3(XmlElement node, string name, char delimiter) =>
        StringTools.toVector3(node, name, delimiter);

    public static Vector3 toVector3(string value, char delimiter) => StringTools.toVector3(value, delimiter);

    public static Vector4 toVector4(XmlElement node, string name, char delimiter) =>
        StringTools.toVector4(node, name, delimiter);

    public static Vector4 toVector4(string value, char delimiter) => StringTools.toVector4(value, delimiter);

    /// <summary>
    /// Same arguments as toArray, but for callers that use up the values from the front: Dequeue
    /// removes what it returns.
    /// </summary>
    public static Queue<string>? toStringQueue(XmlElement node, string name, char delimiter) =>
        StringTools.toStringQueue(node, name, delimiter);

    public static Queue<string>? toStringQueue(string value, char delimiter) =>
        StringTools.toStringQueue(value, delimiter);

    public static Queue<int>? toIntQueue(XmlElement node, string name, char delimiter) =>
        StringTools.toIntQueue(node, name, delimiter);

    public static Queue<int>? toIntQueue(string value, char delimiter) => StringTools.toIntQueue(value, delimiter);

    public static Queue<uint>? toUintQueue(XmlElement node, string name, char delimiter) =>
        StringTools.toUintQueue(node, name, delimiter);

    public static Queue<uint>? toUintQueue(string value, char delimiter) => StringTools.toUintQueue(value, delimiter);

    public static Queue<float>? toFloatQueue(XmlElement node, string name, char delimiter) =>
        StringTools.toFloatQueue(node, name, delimiter);

    public static Queue<float>? toFloatQueue(string value, char delimiter) =>
        StringTools.toFloatQueue(value, delimiter);
}
