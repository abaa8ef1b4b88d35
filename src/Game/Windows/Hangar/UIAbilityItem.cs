using System.Globalization;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>One value of an aircraft as a bar against the best there is, and in another colour what it would become.</summary>
public sealed class UIAbilityItem : Component
{
    private const float Seconds = 0.5f;

    private static readonly Colour _grey = new(0.5f, 0.5f, 0.5f);

    [FromTemplate] private readonly UIText _textCurrentValue = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _textDiffValue = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textFormulaDesc = null;
    [FromTemplate] private readonly UIImage _imageCurrentValue = null!;
    [FromTemplate(Optional = true)] private readonly UIImage? _imagePreviewValue = null;
    [FromTemplate] private readonly Colour _DIFF_VALUE_GREEN = new(0, 1, 6 / 255f);

    private float _maxValue = 1;
    private float _currentValue;
    private Tween? _tweenCurrentValue;
    private Tween? _tweenPreviewValue;

    public bool IsPerformingCurrentValue => _tweenCurrentValue is { IsActive: true };

    public bool IsPerformingPreviewValue => _tweenPreviewValue is { IsActive: true };

    public void SetMaxValue(float value) => _maxValue = value;

    public void SetFormulaDescription(string text) => Say(_textFormulaDesc, text);

    public void SetAndPlayCurrentValue(float cur, bool skipTween)
    {
        _currentValue = cur;
        _textCurrentValue.Text = cur.ToString("N0", CultureInfo.CurrentCulture);
        Fill(ref _tweenCurrentValue, _imageCurrentValue, cur, skipTween);
    }

    public void ClearCurrentValue()
    {
        _tweenCurrentValue?.Kill();
        _textCurrentValue.Text = "";
        _imageCurrentValue.FillAmount = 0;
    }

    public void SetAndPlayPreviewValue(float previewValue, bool skipTween)
    {
        ShowDifference(Math.Max(previewValue - _currentValue, 0));
        Fill(ref _tweenPreviewValue, _imagePreviewValue, previewValue, skipTween);
    }

    public void ClearPreviewValue()
    {
        _tweenPreviewValue?.Kill();
        ShowDifference(0);
        if (_imagePreviewValue != null)
            _imagePreviewValue.FillAmount = 0;
    }

    private void ShowDifference(float more)
    {
        Say(_textDiffValue, "+" + more.ToString("N0", CultureInfo.CurrentCulture));
        if (_textDiffValue != null)
            _textDiffValue.Colour = more > 0 ? _DIFF_VALUE_GREEN : _grey;
    }

    /// <summary>Also while the game is paused.</summary>
    private void Fill(ref Tween? running, UIImage? bar, float value, bool skipTween)
    {
        running?.Kill();
        running = null;
        if (bar == null)
            return;
        float share = _maxValue > 0 ? value / _maxValue : 0;
        if (skipTween)
            bar.FillAmount = share;
        else
            running = Tween.To(() => bar.FillAmount, amount => bar.FillAmount = amount, share, Seconds, bar).Unscaled();
    }

    private static void Say(UIText? label, string text)
    {
        if (label != null)
            label.Text = text;
    }
}
