using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The fingers that are down, in the order in which they came.</summary>
public sealed class ZTouchHandler : IDisposable
{
    private readonly List<Touch> m_Touches = new(11);

    public Touch AddTouch(PointerEvent pointer)
    {
        while (TryPopTouch(pointer, out Touch? forgotten))
        {
            Log.Warning("[ZTouchHandler] pointer id reduplicated");
            PoolSupport<Touch>.Return(forgotten!);
        }

        Touch added = PoolSupport<Touch>.Rent();
        added.Kinds = m_Touches.Count == 0 ? Kinds.Using | Kinds.Main : Kinds.Using;
        added.Timestamp = Time.RealNow;
        added.PointerID = pointer.Id;
        m_Touches.Add(added);
        return added;
    }

    public Touch? FindTouch(PointerEvent pointer)
    {
        foreach (Touch touch in m_Touches)
            if (touch.PointerID == pointer.Id)
                return touch;
        return null;
    }

    public bool TryPopTouch(PointerEvent pointer, out Touch? touch)
    {
        touch = FindTouch(pointer);
        return touch != null && m_Touches.Remove(touch);
    }

    public bool HasKindOfTouch(int kind)
    {
        foreach (Touch touch in m_Touches)
            if ((touch.Kinds & kind) == kind)
                return true;
        return false;
    }

    public void Dispose()
    {
        foreach (Touch touch in m_Touches)
            PoolSupport<Touch>.Return(touch);
        m_Touches.Clear();
    }

    /// <summary>Bits of <see cref="Touch.Kinds"/>.</summary>
    public static class Kinds
    {
        /// <summary>The touch steers the aircraft.</summary>
        public const int Main = 1;

        /// <summary>The touch has ended a pause, or is the second half of a double click that did.</summary>
        public const int Unfreeze = 2;

        /// <summary>
        /// The second half of a double click on the button that ends the pause. Released at once it means nothing: the aircraft flies on.
        /// </summary>
        public const int Leftover = 16;

        public const int Using = 8;
    }

    public sealed class Touch : PoolSupport<Touch>, IDisposable
    {
        public int PointerID { get; set; }

        /// <summary>Real seconds at which it began.</summary>
        public double Timestamp { get; set; }

        public int Kinds { get; set; }

        public double Elapsed => Time.RealNow - Timestamp;

        public void Dispose()
        {
            PointerID = Kinds = 0;
            Timestamp = 0;
        }
    }
}
