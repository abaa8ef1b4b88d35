/*
 * Shows one fraction as a number, a filled image and a cursor position, set together so that they
 * agree.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>A progress bar with a description of the task.</summary>
public sealed class ZModuleProgressBehaviour : Component
{
    [FromTemplate] private readonly UIText m_Description = null!;
    [FromTemplate] private readonly UIText m_Percentage = null!;
    [FromTemplate] private readonly RectTransform m_Cursor = null!;
    [FromTemplate] private readonly UIImage m_Fill = null!;

    public void SetDescription(string descStr) => m_Description.Text = descStr;

    /// <param name="time">From 0 to 1.</param>
    public void SetPercentage(float time)
    {
        time = Math.Clamp(time, 0, 1);
        // The cast cuts off decimals: 0.999 gives 99%, and 100% appears only when the clamped
        // value is 1.
        m_Percentage.Text = $"{(int)(time * 100)}%";
        m_Fill.FillAmount = time;
        m_Cursor.AnchoredPosition = new Vector2(time * Rect.Width, m_Cursor.AnchoredPosition.Y);
    }
}
