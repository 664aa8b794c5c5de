using System.Xml;
using Orveline.Engine;

namespace Orveline.Client.Framework;

/// <summary>Reads the packaged XML documents that an index lists, and hands them out by their id.</summary>
public sealed class XmlManager
{
    private const string Folder = "Config/Xml/";
    private const string IndexName = "config.xml";

    private static readonly Singleton<XmlManager> _instance = new(() => new XmlManager());

    private XmlDocument?[] _docs = [];

    public static XmlManager instance => _instance.Value;

    public void start()
    {
        loadXml();
    }

    public void loadXml()
    {
        var entries = getXmlDocument(IndexName).DocumentElement!.ChildNodes;
        if (entries.Count == 0) return;

        _docs = new XmlDocument?[entries.Count + 1];
        foreach (XmlElement entry in entries)
        {
            var id = XmlConvert.ToInt32(entry.GetAttribute("id"));
            var name = entry.GetAttribute("name");
            if (name.Length > 0) _docs[id] = getXmlDocument(name);
        }
    }

    /// <summary>A new document from the file of this name, which ends with ".xml".</summary>
    public XmlDocument getXmlDocument(string path)
    {
        var text = FrameworkCommon.loadType == LoadType.FromeResourcesPath
            ? getXmlTextForResource(path)
            : getXmlText(path);
        var document = new XmlDocument { XmlResolver = null };
        var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, IgnoreComments = true };
        using var reader = XmlReader.Create(new StringReader(text), settings);
        document.Load(reader);
        return document;
    }

    public XmlDocument? getXmlDocument(int id) => _docs[id];

    /// <summary>A document that comes with the program.</summary>
    public string getXmlTextForResource(string name) => read(Device.Current.PackagedFolder, name);

    /// <summary>A document where assets are read from: it may have been downloaded.</summary>
    public string getXmlText(string name) => read(FrameworkCommon.targetPath, name);

    public void deleteXmlDocument(int id)
    {
        _docs[id] = null;
    }

    private static string read(string root, string name) =>
        File.ReadAllText(SafePath.Resolve(Path.Combine(root, Folder), name));
}
