using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Covers the way into a part of the game that is still shut. Once that part has opened, the lock breaks before the
/// player's eyes, one time only, and stays away.
/// </summary>
public sealed class UISystemLocker : Component
{
    [FromTemplate(Optional = true)] private readonly UIText? _desc = null;

    /// <summary>How the part opens.</summary>
    [FromTemplate(Optional = true)] private readonly UIText? _hint = null;

    /// <summary>Has the timeline "unlock".</summary>
    [FromTemplate(Optional = true)] private readonly TimelineController? _unlockEffect = null;

    /// <summary>Seen only once the lock has broken.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _behind = null;

    [FromTemplate] private long _id;

    /// <summary>Whether it tries to break as soon as it is there, after so many seconds.</summary>
    [FromTemplate] private readonly bool _checkOnAwake = true;

    [FromTemplate] private readonly float _checkDelay = 0;

    private bool _init;

    /// <summary>A row of the sheet SystemUnlock.</summary>
    public long ID => _id;

    /// <summary>True when the part is open and the player has seen its lock break.</summary>
    public bool Assign(long id)
    {
        bool played = Bind(id);
        _behind?.SetActive(!Object.ActiveSelf);
        return played;
    }

    /// <summary>True when the lock broke.</summary>
    public async Task<bool> TryPlayUnlock()
    {
        if (!CanPlayUnlock())
            return false;
        GameEventManager.UnregisterEvent(this);
        await Unlock();
        return true;
    }

    public bool CanPlayUnlock() => Object.ActiveInHierarchy && CanPlayUnlock(_id);

    public static bool CanPlayUnlock(long id) => !ZUtility.SystemUnlockPlayed(id, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM) && ZUtility.IsSystemUnlocked(id);

    public bool IsUnlockPlayed() => IsUnlockPlayed(_id);

    public static bool IsUnlockPlayed(long id) => id >= 1 && ZUtility.SystemUnlockPlayed(id, ZDefine.SYSTEM_UNLOCK_PLAYED_UNLOCK_ITEM);

    /// <summary>Whether a window tells of the part when it opens.</summary>
    public static bool HasWindowInfo(long id) => RowOf(id)?.TitleID > 0;

    /// <summary>The guide that leads the player into the part; empty for none.</summary>
    public static string GetUnlockGuideInfo(long id) => RowOf(id)?.UnlockGuide ?? "";

    /// <summary>For a finger on the lock: without it the way below would be open.</summary>
    [BoundInTemplate]
    public void TellHint() => ZUtility.ShowFloatingWindow(ZUtility.GetSystemUnlockHint(_id), showIcon: false);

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
            _hint.Text = ZUtility.GetSystemUnlockHint(id);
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
            TryPlayUnlock().Forget();
    }

    /// <summary>The end of the tutorial opens what the player has reached without a word: such a lock is just gone.</summary>
    private void OnTutorialStepSynced(GameEventArgs args)
    {
        if (GameTools.IsGuideFinished())
            Assign(_id);
    }

    private async Task Unlock()
    {
        bool play;
        using (await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT, Destroyed))
        {
            play = CanPlayUnlock(); // another lock of the same part may have broken meanwhile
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
