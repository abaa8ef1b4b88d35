/*
 * Turns a timeline track, a property name with changes written as text, into an object that sets
 * this property on a scene object for a given time. Bind looks the name up among the known
 * numbers, then the switches, then as component and member, and wraps the setter in Smooth, which
 * blends, or Stepped, which jumps. The director fills in Node and Name after binding, calls
 * Restart before a run and then Apply with the time. To blend two timelines it pairs their
 * properties with Changes and calls ApplyOver instead.
 */
using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// A property that a timeline changes. Values without steps in between, such as sprites, change at the end of their time.
/// </summary>
internal abstract class TimelineProperty
{
    /// <summary>
    /// Each name gives how many numbers its text may hold and a function that makes the setter, or
    /// null when the object lacks what the property needs. A single number arrives in X, which is
    /// why "y" reads value.X. "x" and "y" read the other axis anew at each set, so that two tracks
    /// can move one object together.
    /// </summary>
    private static readonly Dictionary<string, (int Numbers, Func<SceneObject, Action<Vector4>?> Bind)> _known = new()
    {
        ["alpha"] = (1, node => node.GetOrAdd<CanvasGroup>() is var group ? value => group.Alpha = value.X : null),
        ["x"] = (1, node => node.Transform is RectTransform rect
            ? value => rect.AnchoredPosition = rect.AnchoredPosition with { X = value.X }
            : value => node.Transform.LocalPosition = node.Transform.LocalPosition with { X = value.X }),
        ["y"] = (1, node => node.Transform is RectTransform rect
            ? value => rect.AnchoredPosition = rect.AnchoredPosition with { Y = value.X }
            : value => node.Transform.LocalPosition = node.Transform.LocalPosition with { Y = value.X }),
        ["position"] = (3, node => node.Transform is RectTransform rect
            ? value => rect.AnchoredPosition = new Vector2(value.X, value.Y)
            : value => node.Transform.LocalPosition = value.AsVector3()),
        ["size"] = (2, node => node.Transform is RectTransform rect ? value => rect.Size = value.AsVector2() : null),
        ["width"] = (1, node => node.Transform is RectTransform rect ? value => rect.Width = value.X : null),
        ["height"] = (1, node => node.Transform is RectTransform rect ? value => rect.Height = value.X : null),
        ["preferredHeight"] = (1,
            node => node.GetOrAdd<LayoutElement>() is var element ? value => element.PreferredHeight = value.X : null),
        ["scale"] = (3, node => value => node.Transform.LocalScale = value.AsVector3()),
        ["angle"] = (1, node => value => node.Transform.LocalAngles = new Vector3(0, 0, value.X)),
        ["rotation"] = (3, node => value => node.Transform.LocalAngles = value.AsVector3()),
        ["fillAmount"] = (1, node => node.Get<UIImage>() is { } image ? value => image.FillAmount = value.X : null),
        ["colour"] = (4,
            node => node.Get<UIGraphic>() is { } graphic ? value => graphic.Colour = new Colour(value.X, value.Y, value.Z, value.W) : null),
        ["tint"] = (4,
            node => node.Get<UIGraphic>() is { } graphic ? value => graphic.Tint = new Colour(value.X, value.Y, value.Z, value.W) : null),
    };

    private static readonly Dictionary<string, Action<SceneObject, bool>> _switches = new()
    {
        ["active"] = (node, on) => node.SetActive(on),
        ["interactable"] = (node, on) => node.GetOrAdd<CanvasGroup>().Interactable = on,
        ["blocksTouches"] = (node, on) => node.GetOrAdd<CanvasGroup>().BlocksTouches = on,
    };

    /// <summary>Throws for a value that no object could take.</summary>
    public static void Check(string property, string value)
    {
        // The parsed results are dropped; only the exceptions count. Names with a dot pass
        // unchecked, because their type is known only once there is an object.
        if (_known.TryGetValue(property, out var known))
            ToNumbers(value, known.Numbers);
        else if (_switches.ContainsKey(property))
            TemplateValues.Parse(value, typeof(bool));
        else if (!property.Contains('.'))
            throw new FormatException($"a timeline can't change '{property}'; other things are named like UIImage.sprite");
    }

    /// <summary>Null when the object has no such property.</summary>
    public static TimelineProperty? Bind(SceneObject node, TimelineTrack track)
    {
        if (_known.TryGetValue(track.Property, out var known))
            return known.Bind(node) is { } set ? new Smooth(track, known.Numbers, set) : null;
        if (_switches.TryGetValue(track.Property, out Action<SceneObject, bool>? turn))
            return new Stepped(track, typeof(bool), value => turn(node, (bool)value!));
        // "UIImage.sprite" splits into the component's class name and its member. The slices need
        // the dot, which Check demands of names in neither table.
        int dot = track.Property.IndexOf('.');
        // The class name must match exactly, a base class doesn't count, and the first component
        // that has the member wins.
        foreach (Component component in node.Components)
            if (component.GetType().Name == track.Property[..dot]
                && TemplateMembers.Of(component.GetType()).Find(track.Property[(dot + 1)..]) is { } member)
            {
                // Only float members are blended; other types change in one go.
                return member.Type == typeof(float)
                    ? new Smooth(track, 1, value => member.Set(component, value.X))
                    : new Stepped(track, member.Type, value => member.Set(component, value));
            }

        // The director logs a warning for null and plays the timeline without this track.
        return null;
    }

    public SceneObject Node { get; set; } = null!;

    public string Name { get; set; } = "";

    public bool Changes(SceneObject node, string name) => Node == node && Name == name;

    public abstract void Apply(double time);

    /// <summary>Applies the value blended with that of another timeline; null when the other doesn't change this property.</summary>
    public virtual void ApplyOver(TimelineProperty? before, double timeBefore, double time, float share) => Apply(time);

    /// <summary>Reads the start value anew before the next run: it may have been changed since the last one.</summary>
    public virtual void Restart()
    {
    }

    /// <summary>
    /// Missing numbers are filled in: 2 alone gives (2, 2, 2), so one number scales evenly, while 1
    /// and 2 give (1, 2, 0). Four numbers mean a colour.
    /// </summary>
    private static Vector4 ToNumbers(string text, int count)
    {
        if (count == 4)
            return ((Colour)TemplateValues.Parse(text, typeof(Colour))!).Vector;
        float[] numbers = TemplateValues.Numbers(text, 1, count);
        return new Vector4(numbers[0], numbers.Length > 1 ? numbers[1] : numbers[0],
            numbers.Length > 2 ? numbers[2] : numbers.Length > 1 ? 0 : numbers[0], 0);
    }

    /// <summary>
    /// Index of the last change that has begun, or 0 before the first. Changes at 1, 3 and 5 give
    /// index 1 for time 4. They must be sorted by start, as the search ends at the first later one.
    /// </summary>
    private static int Find(IReadOnlyList<TimelineChange> changes, double time)
    {
        int index = 0;
        while (index + 1 < changes.Count && changes[index + 1].At <= time)
            index++;
        return index;
    }

    private sealed class Smooth : TimelineProperty
    {
        private readonly TimelineTrack _track;
        private readonly (Vector4 From, Vector4 To)[] _values;
        private readonly Action<Vector4> _set;

        public Smooth(TimelineTrack track, int numbers, Action<Vector4> set)
        {
            _track = track;
            _set = set;
            // Kept on the track, so that directors which play the same timeline parse its texts
            // once.
            _values = track.Numbers ??= Read(track, numbers);
        }

        public override void Apply(double time) => _set(At(time));

        /// <summary>
        /// Without a smooth counterpart in the other timeline, this one's value is set in full,
        /// whatever the share.
        /// </summary>
        public override void ApplyOver(TimelineProperty? before, double timeBefore, double time, float share) =>
            _set(before is Smooth other ? Vector4.Lerp(other.At(timeBefore), At(time), share) : At(time));

        /// <summary>
        /// Between two changes the earlier one's goal holds, as the ease stops at 1. From 0 to 10,
        /// linear, starting at 2 for 4 seconds, time 3 gives 2.5. A length of 0 goes straight to
        /// the goal and avoids the division.
        /// </summary>
        private Vector4 At(double time)
        {
            int index = Find(_track.Changes, time);
            TimelineChange change = _track.Changes[index];
            (Vector4 from, Vector4 to) = _values[index];
            float share = time < change.At ? 0 : change.Length <= 0 ? 1 : change.Ease.At((float)((time - change.At) / change.Length));
            return from + (to - from) * share;
        }

        /// <summary>
        /// A change without a start value goes on from the goal before it; the first one then
        /// stands at its own goal throughout. Goals 5 and 8 without starts give (5, 5) and (5, 8).
        /// </summary>
        private static (Vector4 From, Vector4 To)[] Read(TimelineTrack track, int numbers)
        {
            var values = new (Vector4 From, Vector4 To)[track.Changes.Count];
            for (int i = 0; i < values.Length; i++)
            {
                Vector4 to = ToNumbers(track.Changes[i].To, numbers);
                values[i] = (track.Changes[i].From is { } from ? ToNumbers(from, numbers) : i > 0 ? values[i - 1].To : to, to);
            }

            return values;
        }
    }

    private sealed class Stepped(TimelineTrack track, Type type, Action<object?> set) : TimelineProperty
    {
        private readonly object?[] _values = [.. track.Changes.Select(change => TemplateValues.Parse(change.To, type))];
        /// <summary>
        /// Null when the first change names no start; then nothing is set until that change is
        /// over.
        /// </summary>
        private readonly object? _first = track.Changes[0].From is { } from ? TemplateValues.Parse(from, type) : null;
        private object? _last;

        public override void Apply(double time)
        {
            int index = Find(track.Changes, time);
            TimelineChange change = track.Changes[index];
            // With a change to A at 1 for 2 seconds and one to B at 5 for 1, time 2 gives the
            // first value, 3 and 5.5 give A, and 6 gives B.
            object? value = time >= change.At + change.Length ? _values[index] : index > 0 ? _values[index - 1] : _first;
            if (value == null || Equals(value, _last))
                return;
            _last = value;
            set(value);
        }

        /// <summary>
        /// Makes the next Apply set its value even if it equals the last, since other code may have
        /// changed the object meanwhile.
        /// </summary>
        public override void Restart() => _last = null;
    }
}
