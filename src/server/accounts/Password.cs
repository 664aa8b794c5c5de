using System.Buffers.Text;
using System.Globalization;
using System.Security.Cryptography;

namespace Orveline.Server;

/// <summary>
/// A password as it is kept: a hash that is slow to make, so that a stolen file tells nothing, with a salt of its own.
/// Both ways take a good part of a second: not in the server's line.
/// </summary>
internal sealed class Password
{
    private const int Rounds = 600_000;
    private const int SaltSize = 16;
    private const int HashSize = 32;

    private readonly int _rounds;
    private readonly byte[] _salt;
    private readonly byte[] _hash;

    private Password(int rounds, byte[] salt, byte[] hash) => (_rounds, _salt, _hash) = (rounds, salt, hash);

    public static Password Of(string text)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltSize);
        return new Password(Rounds, salt, Hash(text, salt, Rounds));
    }

    /// <summary>Reads what <see cref="ToString"/> wrote. To one that is damaged no text fits.</summary>
    public static Password Parse(string stored) =>
        stored.Split(' ') is [var count, var salt, var hash] && int.TryParse(count, CultureInfo.InvariantCulture, out var rounds) && rounds > 0
        && Base64.IsValid(salt) && Base64.IsValid(hash)
            ? new Password(rounds, Convert.FromBase64String(salt), Convert.FromBase64String(hash))
            : new Password(1, [], []);

    public bool Is(string text) => CryptographicOperations.FixedTimeEquals(Hash(text, _salt, _rounds), _hash);

    // With its rounds, so that later passwords can have more of them.
    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{_rounds} {Convert.ToBase64String(_salt)} {Convert.ToBase64String(_hash)}");

    private static byte[] Hash(string text, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(text, salt, rounds, HashAlgorithmName.SHA256, HashSize);
}
