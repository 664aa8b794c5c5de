/*
 * Points the client at services started by a test, either through the address list of a UrlManager
 * or through lines in the packaged configuration.
 */
using System.Text.Json;
using Orveline.Engine;

namespace Orveline.Client.Tests.Net;

/// <summary>The addresses of services that a test has started.</summary>
internal static class Addresses
{
    /// <summary>
    /// The parameters' names become the JSON keys, so renaming one changes what the client reads.
    /// Addresses not given are sent as empty strings, not left out.
    /// </summary>
    public static void Use(
        string annurl = "", string logurl = "", string pointurl = "", string applelgurl = "", string postLevel = "") =>
        new SceneObject("Addresses").Add<UrlManager>().SetLocalUrl(JsonSerializer.Serialize(new
        {
            addresstype = "", postLevel, remoteurl = "", lgurl = "", annurl, logurl, pointurl,
            googlelgurl = "", facebooklgurl = "", linelgurl = "", applelgurl, oslgurl = "",
        }));

    /// <summary>Adds a line to the packaged configuration.</summary>
    public static void Set(string setting, string value) =>
        File.AppendAllText(Path.Combine(Device.Current.PackagedFolder, "config"), $"\r\n{setting}={value}\r\n");
}
