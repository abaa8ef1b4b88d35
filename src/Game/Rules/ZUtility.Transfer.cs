using Zentor.Game.Client;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>The code that moves an account, as the player types it on the other machine.</summary>
    public static string DecodingTransferCode(IReadOnlyList<byte> code)
    {
        string key = ZClient.cipherBook;
        return string.Concat(code.Select((scrambled, i) => (char)(scrambled ^ key[i % key.Length])));
    }
}
