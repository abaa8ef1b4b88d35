namespace Zentor.Battle;

/// <summary>A number that stays within its bounds, such as hit points.</summary>
public struct ClampedFixed64(Fixed64 value, Fixed64 min, Fixed64 max)
{
    public readonly Fixed64 Min = min;
    public readonly Fixed64 Max = max;
    private Fixed64 _Value = Fixed64.Clamp(value, min, max);

    public Fixed64 Value
    {
        readonly get => _Value;
        set => _Value = Fixed64.Clamp(value, Min, Max);
    }

    public static implicit operator Fixed64(ClampedFixed64 value) => value._Value;
}
