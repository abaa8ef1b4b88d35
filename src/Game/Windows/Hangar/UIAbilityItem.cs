/*
 * Draws one ability value as a number and a bar, plus an optional preview bar and a signed
 * difference. The maximum has to be set first, then the current value, then the preview or
 * comparison, because each step reads what the earlier ones stored and none redraws the others.
 * Both bars move through the same tween helper, while preview and comparison share one difference
 * text, so the later call replaces the earlier one's.
 */
using System.Globalization;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A value of an aircraft as a bar, with its value after an upgrade.</summary>
public sealed class UIAbilityItem : Component
{
    private const float Seconds = 0.5f;

    private static readonly Colour _DIFF_VALUE_GREEN = new(0.37254903f, 0.827451f, 0.5411765f),
        _grey = new(0.56078434f, 0.6627451f, 0.7607843f), _less = new(1, 0.3529412f, 0.30980393f);

    [FromTemplate] private readonly UIText _textCurrentValue = null!;
    [FromTemplate(Optional = true)] private readonly UIText? _textDiffValue = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textFormulaDesc = null;
    [FromTemplate] private readonly UIImage _imageCurrentValue = null!;
    [FromTemplate(Optional = true)] private readonly UIImage? _imagePreviewValue = null;

    private float _maxValue;
    private float _currentValue;
    private Tween? _tweenCurrentValue;
    private Tween? _tweenPreviewValue;

    /// <summary>
    /// AbilityBars polls this to keep the counting sound looping until the bars stand still.
    /// </summary>
    public bool IsPerformingCurrentValue => _tweenCurrentValue is { IsActive: true };

    public bool IsPerformingPreviewValue => _tweenPreviewValue is { IsActive: true };

    /// <summary>Explains how the value is calculated.</summary>
    public void SetFormulaDescription(string text)
    {
        if (_textFormulaDesc != null)
            _textFormulaDesc.Text = text;
    }

    /// <summary>Value at which the bar is full.</summary>
    public void SetMaxValue(float value) => _maxValue = value;

    public void SetAndPlayCurrentValue(float cur, bool skipTween)
    {
        _currentValue = cur;
        _textCurrentValue.Text = Round(cur).ToString("#,0.#", CultureInfo.InvariantCulture);
        Play(ref _tweenCurrentValue, _imageCurrentValue, cur, skipTween);
    }

    public void ClearCurrentValue()
    {
        // A tween left running would fill the bar again after the reset below.
        _tweenCurrentValue?.Kill();
        _textCurrentValue.Text = "";
        _imageCurrentValue.FillAmount = 0;
    }

    /// <summary>
    /// A preview below the current value shows no difference, because the result is held at 0 or
    /// above. With 10.04 now and 10.06 after, the player reads 10 and 10.1, so the difference is
    /// 0.1 and not 0.02.
    /// </summary>
    public void SetAndPlayPreviewValue(float previewValue, bool skipTween)
    {
        // Calculated from the rounded numbers that the player sees.
        ShowDifference(MathF.Max(Round(previewValue) - Round(_currentValue), 0));
        if (_imagePreviewValue != null)
            Play(ref _tweenPreviewValue, _imagePreviewValue, previewValue, skipTween);
    }

    public void ClearPreviewValue()
    {
        _tweenPreviewValue?.Kill();
        ShowDifference(0);
        if (_imagePreviewValue != null)
            _imagePreviewValue.FillAmount = 0;
    }

    /// <summary>Shows the difference to another aircraft; null for none.</summary>
    public void Compare(float? other) => ShowDifference(other == null ? 0 : Round(_currentValue) - Round(other.Value));

    /// <summary>Large values are rounded to whole numbers, others to tenths.</summary>
    private static float Round(float value) => (float)PartFigures.Round(value, value < 1000 ? 1 : 0);

    private void ShowDifference(float difference)
    {
        if (_textDiffValue == null)
            return;
        _textDiffValue.Object.SetActive(difference != 0); // a row of zeros would say nothing
        // The three sections serve positive, negative and zero: 1234.5 becomes +1,234.5 and -20
        // becomes -20.
        _textDiffValue.Text = difference.ToString("+#,0.#;-#,0.#;+0", CultureInfo.InvariantCulture);
        _textDiffValue.Colour = difference > 0 ? _DIFF_VALUE_GREEN : difference < 0 ? _less : _grey;
    }

    /// <summary>
    /// Stops the bar's previous tween first, so that two never write the same fill, and starts from
    /// the fill reached so far. With a maximum of 200, a value of 50 fills 0.25 and 300 fills 1;
    /// without a positive maximum the bar goes to 0.
    /// </summary>
    private void Play(ref Tween? running, UIImage bar, float value, bool skip)
    {
        running?.Kill();
        float share = _maxValue > 0 ? Math.Clamp(value / _maxValue, 0, 1) : 0;
        running = Tween.To(() => bar.FillAmount, filled => bar.FillAmount = filled, share, skip ? 0 : Seconds, bar).Unscaled();
    }
}
