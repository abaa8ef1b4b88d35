using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Zentor.Server;

/// <summary>Codes that open an account. The servers keep only their hashes.</summary>
internal static class Secrets
{
    // Without letters that look like a digit: these are read and typed by people.
    private const string Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    public static string NewDeviceCode() => Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32));

    public static string NewShowID() => RandomNumberGenerator.GetString(Letters, 8);

    public static byte[] Hash(string code) => SHA256.HashData(Encoding.UTF8.GetBytes(code));

    /// <summary>
    /// The code that moves an account. It follows from the device's own code, so that the device can be told again and the
    /// file still doesn't hold it.
    /// </summary>
    public static string TransferCode(string deviceCode, byte[] salt)
    {
        byte[] bytes = HMACSHA256.HashData(Encoding.UTF8.GetBytes(deviceCode), salt);
        return string.Create(12, bytes, (text, source) =>
        {
            for (int i = 0; i < text.Length; i++)
                text[i] = Letters[source[i] % Letters.Length];
        });
    }

    /// <summary>Each character's low byte, changed by a short key. Not a protection: it is how peers write these fields.</summary>
    public static byte[] Scramble(string text, string key) => [.. text.Select((letter, i) => (byte)(letter ^ key[i % key.Length]))];

    public static string Unscramble(byte[] data, string key) =>
        string.Concat(data.Select((letter, i) => (char)(letter ^ (key[i % key.Length] & 0xFF))));
}
