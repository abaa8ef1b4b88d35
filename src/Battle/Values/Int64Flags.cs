/*
 * Keeps state bits in one long. Set, Reset and Switch return a new word, while the Try forms and
 * AnyAndSet write to this one, so calling them on a copy or a readonly field loses the change.
 */
namespace Zentor.Battle;

/// <summary>As <see cref="Int32Flags"/>, with twice as many bits.</summary>
public struct Int64Flags(long value)
{
    public long Value = value;

    public static implicit operator long(Int64Flags flags) => flags.Value;
    public static implicit operator Int64Flags(long value) => new(value);

    public readonly bool Any(long f) => (Value & f) != 0;

    /// <summary>
    /// No bit of f may be missing, so All(0) is true while Any(0) is false.
    /// </summary>
    public readonly bool All(long f) => (f & ~Value) == 0;

    public readonly Int64Flags Set(long f) => Value | f;

    public readonly Int64Flags Reset(long f) => Value & ~f;

    public readonly Int64Flags Switch(long f) => Value ^ f;

    /// <summary>
    /// All or nothing: with Value 1, TrySet(3) returns false and leaves 1.
    /// </summary>
    public bool TrySet(long f)
    {
        if (Any(f))
            return false;
        Value |= f;
        return true;
    }

    public bool AnyAndSet(long f) => AnyAndSet(f, f);

    public bool AnyAndSet(long compare, long f)
    {
        // Tested before the write, because f may share bits with compare.
        bool any = Any(compare);
        Value |= f;
        return any;
    }

    public bool TryReset(long f)
    {
        if (!All(f))
            return false;
        Value &= ~f;
        return true;
    }

    public override readonly string ToString() => $"0x{Value:X}";
}
