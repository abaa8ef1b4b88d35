using Zentor.Game.Client;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>The code that moves an account, in the form that the player types on the other device.</summary>
    public static string DecodingTransferCode(IReadOnlyList<byte> code)
    {
        string key = ZClient.cipherBook;
        return string.Concat(code.Select((scrambled, i) => (char)(scrambled ^ key[i % key.Length])));
    }
}
