using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>A letter that explains why the player should tap here. The stamp shows the sender.</summary>
public sealed class UIGuideLetter : IMonoSingleton<UIGuideLetter>
{
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _text = null!;
    [FromTemplate] private readonly UIImage _face = null!;

    /// <summary>Hint that a tap anywhere goes on.</summary>
    [FromTemplate] private readonly SceneObject _goOn = null!;

    /// <summary>Plays the timeline "show".</summary>
    [FromTemplate] private readonly TimelineDirector _arrival = null!;

    private object? _writer;

    /// <param name="y">Height of the letter's middle above the middle of the screen.</param>
    /// <param name="goesOn">True when a tap anywhere closes it.</param>
    /// <param name="writer">Object that shows the letter and can hide it.</param>
    public void Show(GuideSender sender, long textID, float y, bool goesOn, object writer)
    {
        _writer = writer;
        _goOn.SetActive(goesOn);
        _name.TextID = sender.NameID;
        _text.TextID = textID;
        _face.Sprite = Assets.Find<Sprite>(sender.Portrait);
        Rect.AnchoredPosition = new(0, y);
        Object.SetActive(true);
        _arrival.Play();
    }

    /// <summary>Hides the writer's letter for a moment, or shows it again.</summary>
    public void Show(bool isShown, object writer)
    {
        if (_writer != writer || Object.ActiveSelf == isShown)
            return;
        Object.SetActive(isShown);
        if (isShown)
            _arrival.Play(); // it may have been hidden while it was still dropping
    }

    /// <summary>Hides the letter. Does nothing when another object has shown one since.</summary>
    public void Hide(object writer)
    {
        if (_writer == writer)
            Hide();
    }

    public void Hide()
    {
        _writer = null;
        Object.SetActive(false);
    }

    protected override void Init() => Hide();
}

/// <summary>A sender of letters to new players, by the name that scripts use.</summary>
public readonly record struct GuideSender(long NameID, string Portrait) : IParsable<GuideSender>
{
    private static readonly Dictionary<string, GuideSender> _all = new()
    {
        ["tower"] = new(810010002, "speaker/tower"),
        ["hattie"] = new(810010003, "speaker/hattie"),
        ["odo"] = new(810010004, "speaker/odo"),
        ["pell"] = new(810010005, "speaker/pell"),
        ["maren"] = new(10011, "pilot-half/1001"),
        ["toby"] = new(10021, "pilot-half/1002"),
        ["nadia"] = new(10061, "pilot-half/1006"),
    };

    public static GuideSender Parse(string s, IFormatProvider? provider) => _all[s];

    public static bool TryParse(string? s, IFormatProvider? provider, out GuideSender result) => _all.TryGetValue(s ?? "", out result);
}
