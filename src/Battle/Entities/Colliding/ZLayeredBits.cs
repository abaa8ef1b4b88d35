using System.Numerics;

namespace Zentor.Battle;

/// <summary>The set bits of a mask, from the highest down: the order in which layers are handled.</summary>
internal readonly struct ZLayeredBits(int mask)
{
    public Enumerator GetEnumerator() => new((uint)mask);

    public struct Enumerator(uint left)
    {
        public int Current { get; private set; }

        public bool MoveNext()
        {
            if (left == 0)
                return false;
            Current = BitOperations.Log2(left);
            left &= ~(1u << Current);
            return true;
        }
    }
}
