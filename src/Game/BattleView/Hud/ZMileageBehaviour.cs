using System.Globalization;
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Shows the distance flown: a pointer that climbs to the goal, or a scale that scrolls in stages without one.</summary>
public sealed class ZMileageBehaviour : Component
{
    private const long EnemiesLeft = 810005112;

    [FromTemplate] private readonly UIText m_ValueText = null!;

    /// <summary>The distance that is left, with its unit. Hidden at the goal.</summary>
    [FromTemplate] private readonly SceneObject m_Left = null!;

    [FromTemplate] private readonly RectTransform m_MileagePointer = null!;
    [FromTemplate] private readonly UIRawImage m_Calibration = null!;
    [FromTemplate] private readonly UIImage m_MileageImage = null!;

    /// <summary>The part of the bar below the pointer.</summary>
    [FromTemplate] private readonly UIImage m_Flown = null!;

    /// <summary>Position of the pointer at the start and at the goal.</summary>
    [FromTemplate] private readonly Vector2 MileageFromPos = default;

    [FromTemplate] private readonly Vector2 MileageToPos = default;

    /// <summary>Distance in which the scale scrolls by its own length.</summary>
    [FromTemplate] private readonly float ScrollSpeed = 100;

    [FromTemplate] private readonly Sprite m_UnlimitedMileageSprite = null!;

    /// <summary>Parts that are shown only in stages with a goal.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject[] m_Limited = [];

    [FromTemplate] private readonly UIImage m_Goal = null!;

    /// <summary>Picture of the goal: a boss, or the plain end of the way.</summary>
    [FromTemplate] private readonly Sprite m_BossSprite = null!;

    [FromTemplate] private readonly Sprite m_ArrivalSprite = null!;

    /// <summary>Number of enemies to beat at the end of the way, in stages without a boss.</summary>
    [FromTemplate] private readonly UIText m_EnemiesLeft = null!;

    private int _enemies;

    public void ShowGoal(bool hasBoss) => m_Goal.Sprite = hasBoss ? m_BossSprite : m_ArrivalSprite;

    public void ApplyUnlimitedMode()
    {
        m_MileageImage.Sprite = m_UnlimitedMileageSprite;
        m_Calibration.Object.SetActive(true);
        foreach (SceneObject part in m_Limited)
            part.SetActive(false);
    }

    /// <param name="progress">Share of the way, from 0 to 1.</param>
    /// <param name="value">Distance that is left.</param>
    public void AssignLimited(float progress, float value)
    {
        // Steps of half a screen unit: smaller ones can't be seen, and each change costs a layout.
        progress = MathF.Round(Math.Clamp(progress, 0, 1) * 1600) / 1600;
        m_MileagePointer.AnchoredPosition = Vector2.Mix(MileageFromPos, MileageToPos, progress);
        m_Flown.FillAmount = progress;
        m_Left.SetActive(value >= 1);
        Show(value);
    }

    /// <param name="count">0 hides the text.</param>
    public void ShowEnemiesLeft(int count)
    {
        if (count == _enemies)
            return;
        _enemies = count;
        m_EnemiesLeft.Text = count == 0 ? "" : string.Format(CultureInfo.CurrentCulture, Texts.Get(EnemiesLeft), count);
    }

    public void AssignUnlimited(float value)
    {
        float turns = value / ScrollSpeed;
        m_Calibration.Part = new Area(0, (1 - (turns - MathF.Floor(turns))) / 2, 1, 0.5f); // the picture holds the scale twice
        Show(value);
    }

    private void Show(float value) => m_ValueText.Text = WholeNumbers.Text(Math.Max(0, (long)MathF.Floor(value)));
}
