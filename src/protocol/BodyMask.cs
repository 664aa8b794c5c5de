namespace Orveline.Protocol;

/// <summary>
/// Scrambles the bodies of requests whose topic contains "E//". It keeps a login out of plain sight and no
/// more: the two bytes are known to every client. They are those of the server, given as four hexadecimal
/// digits in the environment variable ORVELINE_BODY_MASK.
/// </summary>
public static class BodyMask
{
    private const string DefaultBytes = "5AC3";

    private static readonly byte[] Bytes = Read(Environment.GetEnvironmentVariable("ORVELINE_BODY_MASK") ?? DefaultBytes);

    /// <summary>Changes the given bytes; a second time brings them back.</summary>
    public static void Apply(Span<byte> body)
    {
        for (var i = 0; i < body.Length; i++) body[i] ^= Bytes[i % 2];
    }

    private static byte[] Read(string digits) =>
        digits.Length == 4 ? Convert.FromHexString(digits) : throw new FormatException("ORVELINE_BODY_MASK: four hexadecimal digits expected");
}
