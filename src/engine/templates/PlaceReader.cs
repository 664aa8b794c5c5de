using System.Numerics;
using System.Text.Json;

namespace Orveline.Engine;

/// <summary>Reads where a node of the UI stands: "at", "size", "fill", "pivot" and "anchors".</summary>
internal static class PlaceReader
{
    /// <summary>Takes one key of a node; false when it says nothing about a place in the UI.</summary>
    public static bool Read(JsonProperty key, PlannedNode node)
    {
        if (key.Name is not ("at" or "size" or "fill" or "pivot" or "anchors")) return false;

        var rect = node.Rect ??= new PlannedRect();
        switch (key.Name)
        {
            case "at":
                SetPoint(rect, (string)ValueReader.ReadPlain(key.Value, typeof(string)));
                break;
            case "size":
                rect.Size = (Vector2)ValueReader.ReadPlain(key.Value, typeof(Vector2));
                break;
            case "pivot":
                rect.Pivot = (Vector2)ValueReader.ReadPlain(key.Value, typeof(Vector2));
                break;
            case "anchors":
                var anchors = (Vector4)ValueReader.ReadPlain(key.Value, typeof(Vector4));
                (rect.AnchorMin, rect.AnchorMax) = (new Vector2(anchors.X, anchors.Y), new Vector2(anchors.Z, anchors.W));
                break;
            case "fill":
                Fill(rect, node, key.Value);
                break;
        }

        return true;
    }

    // "top left", "bottom", "center", "top stretch": a corner, an edge, the middle, or along a whole edge.
    // The same point of the node is hung there.
    private static void SetPoint(PlannedRect rect, string words)
    {
        float? x = null, y = null;
        var isStretched = false;
        foreach (var word in words.Split(' '))
        {
            switch (word)
            {
                case "left": x = 0; break;
                case "right": x = 1; break;
                case "bottom": y = 0; break;
                case "top": y = 1; break;
                case "center": break;
                case "stretch": isStretched = true; break;
                default: throw new FormatException($"\"{words}\": only left, right, top, bottom, center and stretch are places");
            }
        }

        rect.Pivot = new Vector2(x ?? 0.5f, y ?? 0.5f);
        rect.AnchorMin = new Vector2(x ?? (isStretched ? 0 : 0.5f), y ?? (isStretched ? 0 : 0.5f));
        rect.AnchorMax = new Vector2(x ?? (isStretched ? 1 : 0.5f), y ?? (isStretched ? 1 : 0.5f));
    }

    // One distance from all edges, or those from the left, bottom, right and top.
    private static void Fill(PlannedRect rect, PlannedNode node, JsonElement json)
    {
        var inset = json.ValueKind == JsonValueKind.Number
            ? new Vector4(json.GetSingle())
            : (Vector4)ValueReader.ReadPlain(json, typeof(Vector4));
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, Vector2.One, new Vector2(0.5f));
        rect.Size = new Vector2(-inset.X - inset.Z, -inset.Y - inset.W);
        node.Position = new Vector3((inset.X - inset.Z) / 2, (inset.Y - inset.W) / 2, 0);
    }
}
