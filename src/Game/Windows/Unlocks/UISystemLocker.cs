using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Covers the button of a locked system. When the system is unlocked, the lock's animation plays once, and then it is hidden.
/// </summary>
public sealed class UISystemLocker : Component
{
    [FromTemplate(Optional = true)] private readonly UIText? _desc = null;

    /// <summary>Hint how to unlock the system.</summary>
    [FromTemplate(Optional = true)] private readonly UIText? _hint = null;

    /// <summary>Has the timeline "unlock".</summary>
    [FromTemplate(Optional = true)] private readonly TimelineController? _unlockEffect = null;

    /// <summary>Shown only after the lock's animation.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _behind = null;

    [FromTemplate] private long _id;

    /// <summary>True to play the animation as soon as the object is enabled, after a delay.</summary>
    [FromTemplate] private readonly bool _checkOnAwake = true;

    [FromTemplate] private readonly float _checkDelay = 0;

    private bool _init;

    /// <summary>A row of the sheet SystemUnlock.</summary>
    public long ID => _id;

    /// <summary>True when the system is unlocked and the lock's animation was already shown.</summary>
    public bool Assign(long id)
    {
        bool played = Bind(id);
        _behind?.SetActive(!Object.ActiveSelf);
        return played;
    }

    /// <summary>
    /// Plays the animation. True when it was played. While the lobby tells its news it waits: the letter about the system would cover it.
    /// </summary>
    public async Task<bool> TryPlayUnlock()
    {
        if (CanPlayUnlock() && HasWindowInfo(_id))
            await Wait.While(() => ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT), Destroyed);
        return await PlayUnlock();
    }

    public bool CanPlayUnlock() => Object.ActiveInHierarchy && CanPlayUnlock(_id);

    public static bool CanPlayUnlock(long id) =>
        !ZUtility.SystemUnlockPlayed(id, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM) && ZUtility.IsSystemUnlocked(id);

    public bool IsUnlockPlayed() => IsUnlockPlayed(_id);

    public static bool IsUnlockPlayed(long id) => id >= 1 && ZUtility.SystemUnlockPlayed(id, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM);

    /// <summary>True when the system has a window that announces it.</summary>
    public static bool HasWindowInfo(long id) => RowOf(id)?.TitleID > 0;

    /// <summary>Name of the system's guide; empty for none.</summary>
    public static string GetUnlockGuideInfo(long id) => RowOf(id)?.UnlockGuide ?? "";

    /// <summary>Handles a tap on the lock, which otherwise would reach the button below.</summary>
    [BoundInTemplate]
    public void TellHint()
    {
        if (CanPlayUnlock())
            TryPlayUnlock().Forget();
        else if (!ZUtility.IsSystemUnlocked(_id)) // otherwise it is just breaking
            ZUtility.ShowFloatingWindow(ZUtility.GetSystemUnlockHint(_id), showIcon: false);
    }

    protected override void OnCreated()
    {
        bool played = Assign(_id);
        _init = true;
        if (!played && _checkOnAwake)
            CheckOnAwake().Forget();
    }

    protected override void OnDestroyed() => GameEventManager.UnregisterEvent(this);

    private static SystemUnlock? RowOf(long id) => ZentorDocument.Instance?.SystemUnlock.GetValueOrDefault(id);

    private bool Bind(long id)
    {
        GameEventManager.UnregisterEvent(this);
        _id = id;
        if (id < 1)
        {
            Object.SetActive(false);
            return false;
        }

        if (IsUnlockPlayed())
        {
            Object.SetActive(false);
            return true;
        }

        if (_desc != null)
            _desc.Text = ZUtility.GetSystemUnlockString(id);
        if (_hint != null)
        {
            // Where the system is open already, the lock only waits for its animation.
            _hint.Text = ZUtility.IsSystemUnlocked(id) ? "" : ZUtility.GetSystemUnlockHint(id);
        }

        Object.SetActive(true);
        if (_init)
            _unlockEffect?.SetAsFirstFrame(ZDefine.UI_UNLOCK_ANIMATION_NAME).Forget(ZDefine.UI_UNLOCK_ANIMATION_NAME);
        GameEventManager.RegisterEvent(EGameEvent.SYSTEM_UNLOCKED, OnSystemUnlocked, this);
        if (!GameTools.IsGuideFinished())
            GameEventManager.RegisterEvent(EGameEvent.TUTORIAL_STEP_SYNCED, OnTutorialStepSynced, this);
        return false;
    }

    private async Task CheckOnAwake()
    {
        if (_checkDelay > 0)
            await Wait.Seconds(_checkDelay, Destroyed);
        await TryPlayUnlock();
    }

    private void OnSystemUnlocked(GameEventArgs args)
    {
        if (args is ZentorSystemUnlockedEvent system && system.SystemID == _id)
            PlayUnlock().Forget(); // its letter has just closed
    }

    /// <summary>At the end of the tutorial all systems that the player's level allows are unlocked without an animation.</summary>
    private void OnTutorialStepSynced(GameEventArgs args)
    {
        if (GameTools.IsGuideFinished())
            Assign(_id);
    }

    private async Task<bool> PlayUnlock()
    {
        if (!CanPlayUnlock())
            return false;
        GameEventManager.UnregisterEvent(this);
        await Unlock();
        return true;
    }

    private async Task Unlock()
    {
        if (_hint != null)
            _hint.Text = ""; // no longer true while it waits for its turn
        bool play;
        using (await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, Destroyed))
        {
            play = CanPlayUnlock(); // the same system's lock at another place may have played it meanwhile
            if (play || Object.ActiveSelf)
                await Break();
        }

        if (play)
            new ZentorSystemUnlockedEvent(EGameEvent.SYSTEM_ITEM_UNLOCKED, _id).SendEvent();
    }

    private async Task Break()
    {
        ZLobbyModule.Instance?.SetBlockMask(true);
        try
        {
            Object.SetActive(true);
            await ZUtility.SyncSystemUnlockInfo(_id, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM);
            if (_unlockEffect != null)
                await _unlockEffect.Play(ZDefine.UI_UNLOCK_ANIMATION_NAME);
        }
        finally
        {
            if (Object.Exists())
                Object.SetActive(false);
            _behind?.SetActive(true);
            ZLobbyModule.Instance?.SetBlockMask(false);
        }
    }
}
