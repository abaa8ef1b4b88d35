namespace Zentor.Design;

/// <summary>
/// Whether the player was told that this part of the game has opened. The account's preferences keep two bits for each part,
/// those of 32 parts in one number.
/// </summary>
public partial class SystemUnlock
{
    private const int PartsInANumber = 32;

    /// <summary>The preference that has this part's bits.</summary>
    public string PlayedKey => $"{ZDefine.KEY_SERVER_PREF_SYSTEM_UNLOCKED}{(SaveFlag - 1) / PartsInANumber}";

    /// <param name="flags">SYSTEM_UNLOCK_PLAYED_UNLOCK_WINDOW, …_ITEM or both.</param>
    /// <returns>The same flags at this part's place in the number.</returns>
    public long PlayedBits(long flags) => flags << (int)((SaveFlag - 1) % PartsInANumber * 2);
}
