using Zentor.Engine;
using Zentor.Game.Windows;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>Seconds of game time that a button or window stays locked after it was used.</summary>
    private const double LockTime = 0.5;

    /// <summary>True for the first tap. Ignore the taps that follow within half a second, for which it is false.</summary>
    public static bool RequestUIInteractable()
    {
        ZMonitor.Lockable entry = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_UI_INTERACTABLE);
        if (!entry)
            return false;
        ZLobbyModule.Instance?.ShowBlockMask((float)LockTime);
        DisposeLocker(entry).Forget();
        return true;
    }

    /// <summary>Releases the lock after half a second.</summary>
    public static async Task DisposeLocker(ZMonitor.Lockable locker)
    {
        using (locker)
            await Wait.Seconds(LockTime);
    }
}
