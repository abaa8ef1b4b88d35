using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The menu before the start and in a pause. It opens when the player has let go of the aircraft for a moment, and closes at the next
/// touch.
/// </summary>
public sealed class ZMenuBehaviour : Component, IZWorldActionProvider
{
    private const float FadeSeconds = 0.3f;

    [FromTemplate] private readonly CanvasGroup m_MenuGroup = null!;

    /// <summary>Seconds of game time between the request and the menu.</summary>
    [FromTemplate] private float m_ShowDelay = 0.3f;

    [FromTemplate] private readonly SceneObject m_PauseMenu = null!;
    [FromTemplate] private readonly SceneObject m_StartMenu = null!;

    private bool m_isShown;
    private Tween? _pending;
    private Tween? _fade;

    /// <summary>Set by the battle's scene.</summary>
    public ZWorldBehaviour m_WorldBehaviour { get; internal set; } = null!;

    public bool ActionOccupied => m_isShown;

    /// <inheritdoc cref="m_ShowDelay"/>
    public float ShowDelay { get => m_ShowDelay; set => m_ShowDelay = value; }

    /// <summary>True while the menu is about to open.</summary>
    public bool IsPending => _pending is { IsActive: true };

    public void Initialize()
    {
        m_MenuGroup.Alpha = 0;
        m_MenuGroup.Interactable = m_MenuGroup.BlocksTouches = false;
        m_isShown = false;
    }

    public void Show(bool immediately)
    {
        if (m_isShown)
            return;
        if (immediately)
        {
            _pending?.Kill();
            OnShow();
        }
        else if (!IsPending)
        {
            _pending = Tween.After(m_ShowDelay, OnShow, this);
        }
    }

    public void StartAction(CancellationToken token)
    {
        bool start = m_WorldBehaviour.State == ZWorldBehaviourState.ReadyToStart;
        m_StartMenu.SetActive(start);
        m_PauseMenu.SetActive(!start);
        m_WorldBehaviour.Freeze(true);
        Fade(1);
        m_isShown = true;
    }

    [BoundInTemplate]
    public void Hide()
    {
        _pending?.Kill();
        if (!m_isShown)
            return;
        m_WorldBehaviour.Unfreeze();
        Fade(0);
        m_isShown = false;
    }

    /// <summary>Starts the delay of the pause menu again, because the player has done something.</summary>
    public void Touch()
    {
        if (m_isShown)
        {
            Hide();
            Show(false);
        }
        else if (IsPending)
        {
            _pending!.Kill();
            Show(false);
        }
    }

    private void OnShow()
    {
        if (m_WorldBehaviour.World?.Buffs.Any(ZWorldBuff.AvoidPause) != true && m_WorldBehaviour.BattleUIBehaviour?.IsResultShown != true)
            m_WorldBehaviour.ActionManager.TryStartAction(this);
    }

    private void Fade(float alpha)
    {
        _fade?.Kill();
        _fade = m_MenuGroup.FadeTo(alpha, FadeSeconds).Unscaled();
        if (alpha <= 0)
            _fade.OnComplete(() =>
            {
                m_StartMenu.SetActive(false);
                m_PauseMenu.SetActive(false);
            });
        m_MenuGroup.Interactable = m_MenuGroup.BlocksTouches = alpha > 0; // a menu that fades out takes no taps
    }
}
