using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Combat power that counts up to its value. Its colour shows whether it is enough.</summary>
public sealed class UIMightInfo : Component
{
    private static readonly Colour _COLOR_GREEN = new(0.5882353f, 1, 0.34117648f);
    private static readonly Colour _COLOR_RED = new(1, 0.48235294f, 0.48235294f);

    [FromTemplate] private readonly UIText _valueText = null!;
    [FromTemplate] private readonly float _duration = 0.5f;

    private float _curValue;
    private float _goalValue;
    private Tween? _tween;
    private float _dGreen;
    private float _dWhite;
    private Colour? _oriColor;

    /// <param name="green">Lowest power that is more than enough; the same as <paramref name="white"/> for never.</param>
    /// <param name="white">Lowest power that is enough.</param>
    public void Assign(float goalValue, float green, float white)
    {
        _goalValue = goalValue;
        _dGreen = green;
        _dWhite = white;
        _tween?.Kill();
        _tween = Tween.To(() => _curValue, value =>
        {
            _curValue = value;
            ShowCurrentValue();
        }, _goalValue, _duration, this).Unscaled();
    }

    private void ShowCurrentValue()
    {
        Colour normal = _oriColor ??= _valueText.Colour; // read here, too, because it may count before it is first shown
        _valueText.Text = NumberTexts.Grouped[(long)_curValue];
        _valueText.Colour = _dGreen != _dWhite && _curValue >= _dGreen ? _COLOR_GREEN : _curValue >= _dWhite ? normal : _COLOR_RED;
    }
}
