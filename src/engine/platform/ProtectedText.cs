using System.Security.Cryptography;
using System.Text;

namespace Orveline.Engine;

/// <summary>
/// Makes a text unreadable for whoever sees only the stored preferences (a copied file, a picture of the
/// screen). The key is random and lies in a file of its own that only this user can read.
/// </summary>
public static class ProtectedText
{
    private const string Prefix = "protected1:";
    private const int KeyLength = 32;
    private const int NonceLength = 12;
    private const int TagLength = 16;

    private static string KeyFile => Path.Combine(Device.Current.PersistentFolder, "protection.key");

    public static string Protect(string text)
    {
        var plain = Encoding.UTF8.GetBytes(text);
        var sealedText = new byte[NonceLength + TagLength + plain.Length];
        var nonce = sealedText.AsSpan(0, NonceLength);
        RandomNumberGenerator.Fill(nonce);

        using var cipher = new AesGcm(ReadKey() ?? MakeKey(), TagLength);
        cipher.Encrypt(nonce, plain, sealedText.AsSpan(NonceLength + TagLength), sealedText.AsSpan(NonceLength, TagLength));
        return Prefix + Convert.ToBase64String(sealedText);
    }

    /// <summary>
    /// The text again. One without our prefix is from before there was protection and comes back as it is;
    /// one that doesn't open (changed, or its key is gone) is reported and gives an empty text.
    /// </summary>
    public static string Unprotect(string stored)
    {
        if (!stored.StartsWith(Prefix, StringComparison.Ordinal)) return stored;
        try
        {
            var sealedText = Convert.FromBase64String(stored[Prefix.Length..]).AsSpan();
            var key = ReadKey() ?? throw new CryptographicException("its key is gone");
            if (sealedText.Length < NonceLength + TagLength) throw new CryptographicException("too short");

            var plain = new byte[sealedText.Length - NonceLength - TagLength];
            using var cipher = new AesGcm(key, TagLength);
            cipher.Decrypt(sealedText[..NonceLength], sealedText[(NonceLength + TagLength)..], sealedText.Slice(NonceLength, TagLength), plain);
            return Encoding.UTF8.GetString(plain);
        }
        catch (Exception exception) when (exception is CryptographicException or FormatException)
        {
            Log.Warning($"a protected text can't be opened and counts as empty: {exception.Message}");
            return "";
        }
    }

    private static byte[]? ReadKey() =>
        File.Exists(KeyFile) && File.ReadAllBytes(KeyFile) is { Length: KeyLength } key ? key : null;

    private static byte[] MakeKey()
    {
        var key = RandomNumberGenerator.GetBytes(KeyLength);
        AtomicFile.TryWrite(KeyFile, key, isPrivate: true);
        return key;
    }
}
