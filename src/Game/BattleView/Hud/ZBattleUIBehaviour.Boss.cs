using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

// Warning, bar and music of a boss.
public sealed partial class ZBattleUIBehaviour
{
    [FromTemplate] private readonly string m_showBossUIKey = "boss";
    [FromTemplate] private readonly string m_hideBossUIKey = "bossGone";
    [FromTemplate] private readonly string m_warningKey = "warning";
    [FromTemplate(Optional = true)] private readonly SoundClip? m_bossBGMClip = null;
    [FromTemplate] private readonly TimelineController m_AreaClearedTimelineController = null!;

    private string m_restoreBGMKey = "";
    private bool _hasBoss;

    public void OnWillBossFight()
    {
        if (IsResultShown)
            return; // a lost battle goes on behind its banner
        m_timelineController.Play(m_warningKey).Forget(m_warningKey);
        if (m_bossBGMClip == null)
            return;
        if (m_restoreBGMKey.Length == 0) // another boss's music may still play
            m_restoreBGMKey = AudioManager.CurrentBGM;
        AudioManager.FadeOutMusic(null, false);
    }

    public void ShowBossUIEffect(bool shown)
    {
        _hasBoss = shown;
        string key = shown ? m_showBossUIKey : m_hideBossUIKey;
        m_timelineController.Play(key).Forget(key);
        if (shown)
            OnBossFight(); // a boss with a filmed entrance calls it again at the end of that
    }

    public void OnBossFight()
    {
        if (m_bossBGMClip != null && !IsResultShown)
            AudioManager.PlayMusic(m_bossBGMClip);
    }

    /// <summary>
    /// Hides the bar and brings the old music back, unless the next boss is already coming, or the battle is over. It is called for every
    /// further hit on the dead boss, and only the first call counts.
    /// </summary>
    public void OnBossDefeat()
    {
        if (!_hasBoss)
            return;
        ShowBossUIEffect(false);
        if (m_WorldBehaviour.IsBossComing || IsResultShown)
            return;
        if (m_restoreBGMKey.Length > 0)
            AudioManager.PlayMusic(m_restoreBGMKey);
        m_restoreBGMKey = "";
    }

    public void ShowAreaCleared()
    {
        if (m_AreaClearedTimelineController.Object.ActiveSelf)
            return;
        m_AreaClearedTimelineController.Object.SetActive(true);
        m_AreaClearedTimelineController.Play(m_showUIKey).Forget();
    }

    /// <summary>Hides the banner, so that it can play again for the next boss.</summary>
    private void HideAreaCleared() => m_AreaClearedTimelineController.Object.SetActive(false);
}
