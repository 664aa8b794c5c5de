/*
 * Reads the constants from XML once, in the constructor, and then answers lookups by property name
 * from a dictionary.
 */
using System.Xml;
using Orveline.Client.Framework;

namespace Orveline.Client.Robot;

/// <summary>Constants of the fight: texts by the name of their property.</summary>
public sealed class RobotMiscDataManager
{
    private readonly Dictionary<string, string> _datas = [];

    public RobotMiscDataManager(XmlDocument document)
    {
        // Add throws on a repeated property, so a duplicate fails at construction and not at a
        // lookup.
        foreach (var row in RobotFactory.getXmlRows(document))
            _datas.Add(StringTools.toString(row, "property"), StringTools.toString(row, "value"));
    }

    public string getData(string property) => _datas.TryGetValue(property, out var value)
        ? value
        : throw new KeyNotFoundException($"The constants of the robot fight have no property \"{property}\"");
}
