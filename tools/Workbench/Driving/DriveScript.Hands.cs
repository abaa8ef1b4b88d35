/*
 * Turns steps of a script into pointer, wheel, key and text input. Whatever is posted goes through
 * Give, which queues it and lets the battle driver note whether finger 0 is down; Post also plays
 * a frame, so that the game sees one event before the next comes. A finger that steers a battle is
 * lifted before a tap or drag, since both use pointer 0. Steps that need an object look it up just
 * before they touch it and end with a pause, in which the game can react.
 */
using System.Numerics;
using System.Text;
using Zentor.Engine;

namespace Zentor.Workbench.Driving;

// Fingers, wheel and keys.
public sealed partial class DriveScript
{
    private const int MostTaps = 10;

    /// <summary>
    /// Taps an object, and again if the tap misses it: a cover may have appeared while the finger was down, or the object has
    /// moved or was replaced, as in lists after an answer.
    /// </summary>
    private void TapReady(string what)
    {
        // Note writes both variables while the press is delivered. If nothing receives the press,
        // reached stays false and the loop tries again, up to ten taps.
        SceneObject? clicked = null;
        bool reached = false;
        void Note(PointerEvent press)
        {
            clicked = Pointers.ReceiverOf<IPointerClick>(press.Target);
            reached = clicked != null || Pointers.ReceiverOf<IPointerDown>(press.Target) != null;
        }

        for (int tries = 0; !reached; tries++)
        {
            if (tries == MostTaps)
                throw new CommandException("no tap reaches it");
            SceneObject node = FindReady(what);
            // Listens just for the time in which the finger is held, so that other presses don't
            // count as this tap.
            Pointers.AnyDown += Note;
            Vector2 at = Hold(node.Rect);
            Pause(0.1);
            Pointers.AnyDown -= Note;
            // A click needs the same receiver at press and release, so the point is tested again
            // before the finger goes up. If a cover has slid over it meanwhile, the tap counts as
            // missed and is repeated. An object that takes presses but no clicks was reached by
            // the press itself.
            reached &= clicked == null || Pointers.ReceiverOf<IPointerClick>(Interface.Hit(at)?.Object) == clicked;
            Post(new InputEvent(InputKind.PointerUp, 0, at));
            Pause(0.2);
        }
    }

    /// <summary>
    /// Returns the point so that the caller can release exactly there, even if the object has moved
    /// in the meantime.
    /// </summary>
    private Vector2 Hold(RectTransform rect)
    {
        Vector2 at = Sight.PointOf(rect, 0.5f, 0.5f);
        Lift();
        Post(new InputEvent(InputKind.PointerMove, 0, at));
        Post(new InputEvent(InputKind.PointerDown, 0, at));
        return at;
    }

    /// <summary>
    /// The goal may contain spaces, the names to tap may not. The goal is tested before each tap,
    /// so nothing is tapped once it is there.
    /// </summary>
    private void TapUntil(string rest)
    {
        if (rest.Split(" tap ") is not [var goal, var others])
            throw new CommandException("until GOAL tap NAME NAME");
        Until(() =>
        {
            if (IsReady(goal) != null)
                return true;
            // The order of the names is their rank: with "until Lobby tap Close Next", Next is
            // tapped only while Close isn't ready.
            if (others.Split(' ').Select(IsReady).FirstOrDefault(node => node != null) is { } node)
                Tap(node.Rect);
            return false;
        }, "it doesn't come");

        static SceneObject? IsReady(string what) => Sight.Find(what) is { } node && Sight.TakesTouches(node) ? node : null;
    }

    private void Tap(RectTransform rect)
    {
        Vector2 at = Hold(rect);
        Pause(0.1);
        Post(new InputEvent(InputKind.PointerUp, 0, at));
        Pause(0.2);
    }

    private void Drag(string rest)
    {
        string[] parts = rest.Split(' ');
        // The last four words are numbers and the rest is the name, which may have spaces: "drag
        // Long List 0 0 1 1" goes from (0, 0) to (1, 1) of "Long List".
        if (parts.Length < 5)
            throw new CommandException("drag NAME X Y X Y");
        RectTransform rect = FindAtRest(string.Join(' ', parts[..^4])).Rect;
        Vector2 from = Sight.PointOf(rect, Number(parts[^4]), Number(parts[^3])),
            to = Sight.PointOf(rect, Number(parts[^2]), Number(parts[^1]));
        Lift();
        Post(new InputEvent(InputKind.PointerDown, 0, from));
        // Twenty moves of a frame each, from 0.05 of the way to all of it, so that the game sees a
        // movement and not a jump. The last one already lies on the point of release.
        for (int i = 1; i <= 20; i++)
            Post(new InputEvent(InputKind.PointerMove, 0, Vector2.Lerp(from, to, i / 20f)));
        Post(new InputEvent(InputKind.PointerUp, 0, to));
        Pause(0.2);
    }

    private void Scroll(string rest)
    {
        string[] parts = rest.Split(' ');
        Vector2 at = Sight.PointOf(FindAtRest(string.Join(' ', parts[..^1])).Rect, 0.5f, 0.5f);
        // The last word is the vertical amount; its sign gives the direction.
        Post(new InputEvent(InputKind.Scroll, 0, at, new Vector2(0, Number(parts[^1]))));
        Pause(0.5);
    }

    /// <summary>Types like the system's input method: a few characters at once.</summary>
    private void Type(string text)
    {
        // A rune keeps a surrogate pair together, so that a character outside the basic plane
        // arrives in one event.
        foreach (Rune rune in text.EnumerateRunes())
            Post(new InputEvent(InputKind.Text, Text: rune.ToString()));
    }

    private void Press(string name)
    {
        // TryParse also leaves None behind when it fails; the second test refuses a script that
        // names None itself.
        if (!Enum.TryParse(name, out Key key) || key == Key.None)
            throw new CommandException("there is no such key");
        Post(new InputEvent(InputKind.KeyDown, Key: key));
        Post(new InputEvent(InputKind.KeyUp, Key: key));
    }

    private void Mash(double seconds)
    {
        // A given seed repeats the hands' choices. The end depends on real time, however, so the
        // number of frames can differ between runs.
        var hands = new WildHands(Seed ?? Environment.TickCount);
        for (double end = Time.RealNow + seconds; Time.RealNow < end; Play())
            foreach (InputEvent what in hands.Move(Sight.Everything()))
                Give(what);
        // The last round may have left a finger down, so pointers 0 and 1 are both lifted before
        // the next step.
        Post(new InputEvent(InputKind.PointerUp, 0));
        Post(new InputEvent(InputKind.PointerUp, 1));
    }

    /// <summary>Lifts the finger that has steered until now.</summary>
    private void Lift()
    {
        if (_battle.IsDown)
            Post(new InputEvent(InputKind.PointerUp, 0, Pointers.Position));
    }

    /// <summary>
    /// Input for the game has to come this way: if the driver didn't hear of it, IsDown would be
    /// wrong, and Lift and the steering hand rely on it. No frame is played, so several events can
    /// fall into the same one.
    /// </summary>
    private void Give(InputEvent what)
    {
        Input.Post(what);
        _battle.Heed(what);
    }

    private void Post(InputEvent what)
    {
        Give(what);
        Play();
    }
}
