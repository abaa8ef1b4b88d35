/*
 * Keeps one entry for each finger id, which the gesture code reads by index: entries 0 and 1 are
 * the pair that makes a zoom.
 */
using System.Numerics;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed partial class InputGesture
{
    /// <summary>The fingers that are down, in the order in which they came.</summary>
    private sealed class TouchControl
    {
        private readonly List<PointerEvent> _touches = []; // the latest event of each finger

        public int Count => _touches.Count;

        /// <summary>Position of the finger.</summary>
        public Vector2 this[int index] => _touches[index].Position;

        public void Add(PointerEvent pointer)
        {
            // A known id loses its old entry first, so an id is never listed twice and the finger
            // moves to the end of the order.
            if (_touches.RemoveAll(touch => touch.Id == pointer.Id) > 0)
                Log.Warning("[InputGesture] Adding Existing Touch, Auto Removed!");
            _touches.Add(pointer);
        }

        public void Update(PointerEvent pointer)
        {
            int index = _touches.FindIndex(touch => touch.Id == pointer.Id);
            if (index >= 0)
            {
                // Replaced in place, so the pair at 0 and 1 stays the same while its fingers move.
                _touches[index] = pointer;
                return;
            }

            // A finger whose press isn't in the list, for example after Clear, counts as down from
            // its first move.
            _touches.Add(pointer);
            Log.Warning("[InputGesture] Updating Touch is not Existing, Auto Added!");
        }

        public void Remove(PointerEvent pointer) => _touches.RemoveAll(touch => touch.Id == pointer.Id);

        public void Clear() => _touches.Clear();
    }
}
