namespace Zentor.Battle;

/// <summary>Which tiles may follow one another: the tail of one must be the head of the next.</summary>
public struct ZTileMapClass(uint compositeValue)
{
    /// <summary>Head in the low half, tail in the high half.</summary>
    public uint CompositeValue = compositeValue;

    public ZTileMapClass(ushort headClass, ushort tailClass)
        : this(((uint)tailClass << 16) | headClass)
    {
    }

    public ZTileMapClass(ushort loopClass)
        : this(loopClass, loopClass)
    {
    }

    public ushort HeadClass
    {
        readonly get => (ushort)CompositeValue;
        set => CompositeValue = (CompositeValue & 0xFFFF0000) | value;
    }

    public ushort TailClass
    {
        readonly get => (ushort)(CompositeValue >> 16);
        set => CompositeValue = (CompositeValue & 0xFFFF) | ((uint)value << 16);
    }

    public readonly bool IsLoop => HeadClass == TailClass;
    public readonly bool IsTransit => !IsLoop;
}
