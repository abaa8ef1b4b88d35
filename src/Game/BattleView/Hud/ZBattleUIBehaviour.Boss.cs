using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>A boss comes with a warning, a bar and music of its own, and takes them along.</summary>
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
        m_timelineController.Play(m_warningKey).Forget(m_warningKey);
        if (m_bossBGMClip == null)
            return;
        m_restoreBGMKey = AudioManager.CurrentBGM;
        AudioManager.FadeOutMusic(null, false);
    }

    public void ShowBossUIEffect(bool shown)
    {
        _hasBoss = shown;
        string key = shown ? m_showBossUIKey : m_hideBossUIKey;
        m_timelineController.Play(key).Forget(key);
        if (shown)
            OnBossFight(); // those with an entrance of their own call it once more at its end
    }

    public void OnBossFight()
    {
        if (m_bossBGMClip != null)
            AudioManager.PlayMusic(m_bossBGMClip);
    }

    /// <summary>Comes with every hit that a dead boss still takes; only the first one counts.</summary>
    public void OnBossDefeat()
    {
        if (!_hasBoss)
            return;
        ShowBossUIEffect(false);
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

    /// <summary>The next boss may fall, too.</summary>
    private void HideAreaCleared() => m_AreaClearedTimelineController.Object.SetActive(false);
}
