using System.Text;
using Orveline.Content.Models.Scenery;

namespace Orveline.Content.Build;

/// <summary>The places of the board as the scripts and the local fights read them.</summary>
internal static class BoardFiles
{
    /// <summary>The table "BoardPlaces".</summary>
    public static byte[] Lua => Encoding.UTF8.GetBytes(
        $"return {{\n    board = \"{BoardPlaces.Text(BoardPlaces.Board)}\",\n    bench = \"{BoardPlaces.Text(BoardPlaces.Bench)}\",\n}}\n");

    /// <summary>The constants of the local fights.</summary>
    public static byte[] Xml => Encoding.UTF8.GetBytes(
        $"<data>\n  <row property=\"gridPosition\" value=\"{BoardPlaces.Text(BoardPlaces.Board)}\"/>\n</data>\n");
}
