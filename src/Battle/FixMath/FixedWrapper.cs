namespace Zentor.Battle;

/// <summary>A <see cref="Fixed"/> as the plain whole number that templates and files can store.</summary>
public struct FixedWrapper
{
    public int RawValue;

    public static implicit operator Fixed(FixedWrapper value) => Fixed.FromRaw(value.RawValue);
    public static implicit operator float(FixedWrapper value) => Fixed.FromRaw(value.RawValue);
    public static implicit operator FixedWrapper(Fixed value) => new() { RawValue = value.RawValue };
    public static implicit operator FixedWrapper(float value) => (Fixed)value;
}
