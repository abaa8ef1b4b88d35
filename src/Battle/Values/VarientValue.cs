namespace Zentor.Battle;

/// <summary>A design value that is a constant or a range to draw from.</summary>
public struct VarientValue<T>
    where T : struct
{
    public VarientValueTypes Type;

    /// <summary>A constant stands in Min.</summary>
    public MinMax<T> RangedValue;

    public T ConstantValue
    {
        readonly get => RangedValue.Min;
        set => RangedValue.Min = value;
    }

    public static VarientValue<T> Constant(T val) => new() { RangedValue = new(val, default) };

    public static VarientValue<T> MinMax(T min, T max) => new() { Type = VarientValueTypes.Range, RangedValue = new(min, max) };

    public static implicit operator VarientValue<T>(T value) => Constant(value);

    public static implicit operator VarientValue<T>(MinMax<T> range) => MinMax(range.Min, range.Max);
}
