using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.BattleView;

/// <summary>The button of a skill. It cools down by the battle's clock, so not during a pause.</summary>
public sealed class ZBattleSkillButton : Component, IUpdated
{
    private const float Faint = 0.2f;

    [FromTemplate] private readonly UIImage m_Image = null!;

    /// <summary>Covers the button like a clock until the skill is ready again.</summary>
    [FromTemplate] private readonly UIImage m_Cooling = null!;

    /// <summary>Cover for a skill that a buff locks.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? m_Locked = null;

    /// <summary>Shows the seconds until the skill is ready.</summary>
    [FromTemplate(Optional = true)] private readonly UIText? m_Seconds = null;

    private float _start;
    private bool _cooling;

    /// <summary>The battle's clock.</summary>
    public ZWorldTimeManager? Timer { get; set; }

    [FromTemplate]
    public UIButton m_Button { get; set; } = null!;

    /// <summary>Seconds since it was used.</summary>
    public float elapsed { get; set; }

    /// <summary>Seconds from one use to the next; 0 before the first.</summary>
    public float duration { get; set; }

    /// <summary>From 0 to 1, where the skill is ready.</summary>
    public float fillAmount => duration > 0 ? Math.Clamp(elapsed / duration, 0, 1) : 1;

    public bool IsLocked
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            m_Locked?.SetActive(value);
            m_Button.Interactable = !value && !_cooling;
        }
    }

    /// <summary>Sets the skill's picture; null for the template's own.</summary>
    public void SetSprite(Sprite? sprite) => m_Image.OverrideSprite = sprite;

    public void StartCD(float duration)
    {
        elapsed = 0;
        this.duration = duration;
        Cool();
    }

    public void Update()
    {
        if (!_cooling)
            return;
        elapsed = Timer!.Now - _start;
        if (elapsed < duration)
        {
            Show();
            return;
        }

        SetReady();
        AudioManager.PlaySound("skill-ready");
    }

    protected override void OnEnabled()
    {
        if (elapsed < duration)
            Cool();
        else
            SetReady();
    }

    private void Cool()
    {
        _start = Timer!.Now - elapsed;
        _cooling = true;
        m_Button.Interactable = false;
        m_Cooling.Object.SetActive(true);
        m_Image.Alpha = m_Seconds != null ? Faint : 1; // dimmed, because the seconds stand on it
        Show();
    }

    private void Show()
    {
        m_Cooling.FillAmount = 1 - fillAmount;
        if (m_Seconds != null)
            m_Seconds.Text = WholeNumbers.Text((long)MathF.Ceiling(duration - elapsed));
    }

    private void SetReady()
    {
        _cooling = false;
        m_Button.Interactable = !IsLocked;
        m_Cooling.Object.SetActive(false);
        m_Image.Alpha = 1;
        if (m_Seconds != null)
            m_Seconds.Text = "";
    }
}
