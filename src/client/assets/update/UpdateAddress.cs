using System.Net;
using System.Net.Sockets;
using WebRequest = Orveline.Engine.WebRequest;

namespace Orveline.Client;

/// <summary>Where the program lets itself be renewed from. What comes from there runs, and nobody has signed it.</summary>
internal static class UpdateAddress
{
    /// <summary>Nobody on the way can change what comes: it is enciphered, or comes from this machine or a neighbour's.</summary>
    public static bool isSafe(string address) =>
        WebRequest.IsWebAddress(address, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback || isNeighbour(uri));

    private static bool isNeighbour(Uri uri)
    {
        if (!IPAddress.TryParse(uri.DnsSafeHost, out var address)) return false;
        if (address.AddressFamily == AddressFamily.InterNetworkV6) return address.IsIPv6LinkLocal || address.IsIPv6UniqueLocal;
        return address.GetAddressBytes() is [10, ..] or [172, >= 16 and < 32, ..] or [192, 168, ..] or [169, 254, ..];
    }
}
