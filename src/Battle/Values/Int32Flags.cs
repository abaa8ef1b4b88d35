namespace Zentor.Battle;

/// <summary>
/// A word of state bits. <see cref="Set"/>, <see cref="Reset"/> and <see cref="Switch"/> give a new word; the Try forms change this one.
/// </summary>
public struct Int32Flags(int value)
{
    public int Value = value;

    public static implicit operator int(Int32Flags flags) => flags.Value;
    public static implicit operator Int32Flags(int value) => new(value);

    public readonly bool Any(int f) => (Value & f) != 0;

    public readonly bool All(int f) => (f & ~Value) == 0;

    public readonly Int32Flags Set(int f) => Value | f;

    public readonly Int32Flags Reset(int f) => Value & ~f;

    public readonly Int32Flags Switch(int f) => Value ^ f;

    /// <summary>Sets the bits unless one of them was set already.</summary>
    public bool TrySet(int f)
    {
        if (Any(f))
            return false;
        Value |= f;
        return true;
    }

    /// <summary>Sets the bits and tells whether one of them was set before.</summary>
    public bool AnyAndSet(int f) => AnyAndSet(f, f);

    public bool AnyAndSet(int compare, int f)
    {
        bool any = Any(compare);
        Value |= f;
        return any;
    }

    /// <summary>Clears the bits if all of them were set.</summary>
    public bool TryReset(int f)
    {
        if (!All(f))
            return false;
        Value &= ~f;
        return true;
    }

    public override readonly string ToString() => $"0x{Value:X}";
}
