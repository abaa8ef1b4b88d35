/*
 * Collects on creation the locked systems whose condition is checked here, and destroys the
 * component if there are none. Otherwise a matching account change runs Check, which reports the
 * systems whose condition now holds and then opens their windows.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>
/// Detects systems that are unlocked by the player's aircraft, reports them to the servers and announces them. The servers unlock all other
/// systems.
/// </summary>
public sealed class UITraceSystemUnlocked : Component
{
    private const string Aircraft = "AirplaneBackpack";

    private readonly List<long> _waitingPass = [];

    protected override void OnCreated()
    {
        foreach ((long id, SystemUnlock system) in ZentorDocument.Instance!.SystemUnlock)
        {
            if (system.ServerCheck || system.UnlockID < 1 || ZUtility.IsSystemUnlocked(id))
                continue;
            Log.Info($"[UITraceSystemUnlocked] Add: {id}");
            _waitingPass.Add(id);
        }

        if (_waitingPass.Count == 0)
            DestroyComponent();
        else
            GameEventManager.RegisterEvent(EGameEvent.ACCOUNT_CHANGED, OnAccountChanged, this);
    }

    protected override void OnDestroyed() => GameEventManager.UnregisterEvent(this);

    private void OnAccountChanged(GameEventArgs args)
    {
        if (args is ZentorAccountChangedEventArgs { Key: null or "" or Aircraft })
            Check().Forget();
    }

    private async Task Check()
    {
        using ZMonitor.Lockable entry = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, Destroyed);
        // Evaluated only once the lock is held, so a check that queued behind another skips what
        // that one has removed.
        List<long> opened = _waitingPass.FindAll(id =>
            !ZUtility.IsSystemUnlocked(id) && ZUtility.IsUnlockIDPassed(ZentorDocument.Instance!.SystemUnlock[id].UnlockID));
        foreach (long id in opened)
        {
            await ZClient.Instance!.SetSystemUnlocked(id);
            // Comes after the report, so an id whose report throws stays for the next account
            // change.
            _waitingPass.Remove(id);
        }

        // A separate loop, so that no report waits for a window.
        foreach (long id in opened)
            await ZUtility.TryPlaySystemUnlockWindow(id, waitFinish: true);
    }
}
