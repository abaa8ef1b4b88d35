/*
 * Turns the XML text of a timeline into data that can be played: tracks of property changes, plans
 * for clips, the names of their targets and a total duration. TimelineReader decodes an asset's
 * bytes and hands them to the Timeline constructor, which passes each child of the root to Read. A
 * Change goes into the track of its target and property, while other elements become a
 * TimelineClipPlan, from which Create makes clips. Format errors are collected in Faults instead
 * of thrown, so that one bad element doesn't stop the rest from loading.
 */
using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using Zentor.Core;

namespace Zentor.Engine;

/// <param name="From">Null to begin with the value at which the last change ended.</param>
internal sealed record TimelineChange(double At, double Length, string? From, string To, Ease Ease);

/// <summary>All changes of one property of one object, by their time.</summary>
internal sealed record TimelineTrack(string Target, string Property, List<TimelineChange> Changes, int Line)
{
    /// <summary>The changes' values as numbers, read when it is first played.</summary>
    public (Vector4 From, Vector4 To)[]? Numbers { get; set; }
}

/// <summary>
/// Holds a clip's attributes as text, with the members they belong to. Target and times stay here:
/// Create doesn't pass them on to the clip.
/// </summary>
internal sealed record TimelineClipPlan(
    string Target, double At, double Length, Type Type, List<(TemplateMember Member, string Text)> Values)
{
    /// <summary>
    /// Builds a new clip on each call and parses the texts again, so clips of one plan share no
    /// parsed value through it.
    /// </summary>
    public TimelineClip Create()
    {
        var clip = (TimelineClip)Activator.CreateInstance(Type)!;
        foreach ((TemplateMember member, string text) in Values)
            member.Set(clip, TemplateValues.Parse(text, member.Type));
        return clip;
    }
}

/// <summary>
/// Changes, sounds and calls over time, written down as text:
/// <code>
/// &lt;Timeline&gt;
///   &lt;Change of="Frame" set="scale" from="0.94" to="1" for="0.18" ease="OutCubic"/&gt;
///   &lt;Change of="Frame" set="alpha" from="0" to="1" for="0.18"/&gt;
///   &lt;PlaySound clip="sound/panel-open" at="0.05"/&gt;
/// &lt;/Timeline&gt;
/// </code>
/// "of" is the path from the director's object down. Times are seconds.
/// </summary>
public sealed class Timeline
{
    private readonly List<string> _faults = [];
    private readonly List<string> _targets = [];

    /// <param name="file">As faults name it.</param>
    public Timeline(string path, string xml, string? file = null)
    {
        Path = path;
        file ??= path + ".xml";
        try
        {
            // Without SetLineInfo the elements would carry no line numbers for the faults and
            // tracks.
            XElement root = XElement.Parse(xml, LoadOptions.SetLineInfo);
            foreach (XElement element in root.Elements())
            {
                try
                {
                    Read(element);
                }
                catch (FormatException error)
                {
                    _faults.Add($"{file}({((IXmlLineInfo)element).LineNumber}): {error.Message}");
                }
            }

            // The root's duration can only lengthen: with a last end at 1.5, "1" leaves 1.5 and
            // "2" gives 2.
            Duration = Math.Max(Duration, Number(root, "duration") ?? 0);
        }
        catch (Exception error) when (error is XmlException or FormatException)
        {
            _faults.Add($"{file}({(error as XmlException)?.LineNumber ?? 1}): {error.Message}");
        }

        foreach (TimelineTrack track in Tracks)
            track.Changes.Sort((a, b) => a.At.CompareTo(b.At));
    }

    public string Path { get; }

    /// <summary>Seconds.</summary>
    public double Duration { get; private set; }

    public IReadOnlyList<string> Faults => _faults;

    /// <summary>
    /// The objects that it changes, in the order in which it names them first. A director can bind others in their places.
    /// </summary>
    public IReadOnlyList<string> Targets => _targets;

    internal List<TimelineTrack> Tracks { get; } = [];

    internal List<TimelineClipPlan> Clips { get; } = [];

    private void Read(XElement element)
    {
        string name = element.Name.LocalName, target = element.Attribute("of")?.Value ?? "";
        // Null stands for a Change from here on. An unknown name throws before the duration or the
        // targets are touched.
        Type? type = name == "Change" ? null : ComponentTypes.FindClip(name)
            ?? throw new FormatException($"there is no kind of clip <{name}>");
        double at = Number(element, "at") ?? 0, length = Number(element, "for") ?? 0;
        if (at < 0 || length < 0)
            throw new FormatException("times start at 0");
        Duration = Math.Max(Duration, at + length);
        // Places follow first mention, so moving elements in the XML can shift what a director
        // binds by place. A missing "of" counts as the target "".
        if (!_targets.Contains(target))
            _targets.Add(target);
        if (type == null)
        {
            string property = element.Attribute("set")?.Value ?? throw new FormatException("a Change needs a set");
            string to = element.Attribute("to")?.Value ?? throw new FormatException("a Change needs a to");
            Ease ease = element.Attribute("ease") is { } text ? (Ease)TemplateValues.Parse(text.Value, typeof(Ease))! : Ease.OutQuad;
            // Two Changes of "scale" on "Frame" share one track, "alpha" gets its own. The track
            // keeps the line of its first Change.
            if (Tracks.Find(one => one.Target == target && one.Property == property) is not { } track)
                Tracks.Add(track = new TimelineTrack(target, property, [], ((IXmlLineInfo)element).LineNumber));
            track.Changes.Add(new TimelineChange(at, length, element.Attribute("from")?.Value, to, ease));
            TimelineProperty.Check(property, to);
            return;
        }

        var values = new List<(TemplateMember, string)>();
        foreach (XAttribute attribute in element.Attributes())
        {
            if (attribute.Name.LocalName is "of" or "at" or "for")
                continue;
            TemplateMember member = TemplateMembers.Of(type).Find(attribute.Name.LocalName)
                ?? throw new FormatException($"<{name}> has no attribute {attribute.Name}");
            // The result is dropped: parsing here only makes bad text a fault with its line at
            // loading, rather than an error in Create.
            TemplateValues.Parse(attribute.Value, member.Type);
            values.Add((member, attribute.Value));
        }

        var plan = new TimelineClipPlan(target, at, length, type, values);
        // The default length is asked of a clip made just for this. A written for="0" stays 0.
        if (element.Attribute("for") == null)
            plan = plan with { Length = plan.Create().DefaultLength };
        // Repeated because the default length wasn't known above: a clip at 0.5 that lasts 2 by
        // default first counts to 0.5, now to 2.5.
        Duration = Math.Max(Duration, at + plan.Length);
        Clips.Add(plan);
    }

    /// <summary>
    /// Null means the attribute is absent, so callers choose the default. The invariant culture
    /// reads "0.5" alike on every system.
    /// </summary>
    private static double? Number(XElement element, string name) =>
        element.Attribute(name) is not { } text ? null
        : double.TryParse(text.Value, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) ? number
        : throw new FormatException($"{name}: '{text.Value}' is not a number");
}

internal sealed class TimelineReader : IAssetReader
{
    public string Kind => "timelines";

    public Type Type => typeof(Timeline);

    public object Read(AssetData data)
    {
        var timeline = new Timeline(data.Path, System.Text.Encoding.UTF8.GetString(data.Bytes));
        foreach (string fault in timeline.Faults)
            Log.Error(fault);
        return timeline;
    }
}
