using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Game.Tutorial;

/// <summary>
/// Blocks all touches of the screen except the one that a guide waits for, which is passed on to the object below. The rest of the screen
/// is dark meanwhile.
/// </summary>
public sealed partial class ClickableMask : IMonoSingleton<ClickableMask>, IPointerClick
{
    private readonly record struct CatchArea(UIEventForwarder Forwarder, SceneObject? Target, Vector2 Offset, Vector2 Extension);

    private const float DarkSeconds = 0.2f, HalfDark = 0.45f;

    /// <summary>Copied for each area that passes on touches.</summary>
    [FromTemplate] private readonly UIEventForwarder forwarder = null!;

    /// <summary>The dark cover. It lies above these areas and takes no touches.</summary>
    [FromTemplate] private readonly CanvasGroup mask = null!;

    /// <summary>Dark parts above, below, left and right of the bright area.</summary>
    [FromTemplate] private readonly RectTransform[] _shades = null!;

    [FromTemplate] private readonly RectTransform _spot = null!;

    /// <summary>Dark part behind the cut corner of frames and cards.</summary>
    [FromTemplate] private readonly RectTransform _corner = null!;

    private readonly List<CatchArea> _createdForwarder = [];
    private bool _isEventFired;
    private bool _selfControl;

    private bool HasTarget => _createdForwarder.Exists(area => area.Target != null);

    /// <summary>True while the mask blocks what lies below.</summary>
    public static bool IsShown => HasInstance() && Instance!.Object.ActiveSelf;

    /// <summary>True when the player has used an object of <see cref="LeaveOpen"/> instead of the guide's.</summary>
    public bool WasDetour { get; private set; }

    /// <summary>Position of the tap that has closed a text.</summary>
    public Vector2? TappedAt { get; private set; }

    /// <summary>Object that stays bright around the guide's one; null for only that.</summary>
    public SceneObject? Light { get; set; }

    /// <summary>Lets the player use another object as well. It is as dark as the rest: only the guide's own one invites a tap.</summary>
    public void LeaveOpen(SceneObject thing)
    {
        Area area = AreaOf(thing);
        CreateForwarder(area.Centre, area.Size, InputType.Click, thing);
        _createdForwarder[^1].Forwarder.OnInit(() => WasDetour = Fire());
    }

    /// <summary>True when the player has left the guide since it was last shown.</summary>
    public bool IsLeft { get; private set; }

    public void Leave() => IsLeft = true;

    /// <param name="position">Position from the middle of the screen.</param>
    /// <param name="go">Object that gets the input. The area follows it when it moves.</param>
    public void CreateForwarder(Vector2 position, Vector2 size, InputType type, SceneObject? go)
    {
        SceneObject copy = forwarder.Object.Copy();
        UIEventForwarder made = copy.Get<UIEventForwarder>()!;
        made.OnInit(Fire);
        copy.SetActive(true);
        made.SetDisplay(position, size);
        made.SetTarget(type, go);
        made.SetControlEnabled(!_selfControl);
        mask.Object.SiblingIndex = int.MaxValue;
        Area area = AreaOf(go);
        _createdForwarder.Add(new CatchArea(made, go, position - area.Centre, size - area.Size));
        Darken();
    }

    /// <param name="waitFired">True to wait until the player has done what the guide asks for.</param>
    public async Task Show(bool waitFired, CancellationToken token = default)
    {
        _isEventFired = IsLeft = WasDetour = false;
        TappedAt = null;
        Darken();
        if (!Object.ActiveSelf)
        {
            mask.Alpha = 0;
            mask.FadeTo(HasTarget ? 1 : HalfDark, DarkSeconds).Unscaled();
        }

        Object.SetActive(true);
        if (!waitFired)
            return;
        await Wait.Until(() => _isEventFired, token);
        Object.SetActive(true); // hidden by <see cref="Fire"/> for the touch
    }

    public void Hide()
    {
        ClearForwarder();
        _selfControl = false;
        Light = null;
        Object.SetActive(false);
    }

    /// <summary>Removes the areas that pass on touches. The mask stays.</summary>
    public void ClearForwarder()
    {
        foreach (CatchArea area in _createdForwarder)
            GameTools.Destroy(area.Forwarder.Object);
        _createdForwarder.Clear();
    }

    /// <summary>While this is on, a tap anywhere counts and isn't passed on.</summary>
    public void SetSelfControl(bool selfControl)
    {
        _selfControl = selfControl;
        foreach (CatchArea area in _createdForwarder)
            area.Forwarder.SetControlEnabled(!selfControl);
    }

    public bool IsEventFired() => _isEventFired;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_selfControl)
        {
            _isEventFired = true;
            TappedAt = pointer.Position;
        }
    }

    /// <summary>Area of the screen that an object covers, from the middle of the screen.</summary>
    public Area AreaOf(SceneObject? target) => GameTools.CalculateRelativeRect(Transform, target.OrNone()?.Transform);

    protected override void Init()
    {
        forwarder.Object.SetActive(false);
        Hide();
    }

    protected override void OnUpdate()
    {
        foreach (CatchArea area in _createdForwarder)
            if (area.Target.Exists() && AreaOf(area.Target) is var now)
                area.Forwarder.SetDisplay(now.Centre + area.Offset, now.Size + area.Extension);
        Darken();
        foreach (CatchArea area in _createdForwarder)
            if (area.Forwarder.TryKept())
                return; // the click may have changed the list
    }

    /// <returns>False while the lobby is busy and the touch would be lost.</returns>
    private bool Fire()
    {
        if (ZLobbyModule.Instance is { IsBusy: true } || ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE))
            return false;
        _isEventFired = true;
        Object.SetActive(false); // hidden first, because the object may check whether something covers it
        return true;
    }

    /// <summary>
    /// Places the dark parts around the guide's object. For a text alone everything is half dark; without text and object nothing is.
    /// </summary>
    private void Darken()
    {
        mask.Object.SetActive(HasTarget || _selfControl);
        if (!mask.Object.ActiveSelf)
            return;
        Area whole = Rect.Area, spot = new(whole.Min, Vector2.Zero);
        if (HasTarget)
        {
            RectTransform light = _createdForwarder.Find(area => area.Target != null).Forwarder.Rect;
            spot = new Area(light.AnchoredPosition - light.Size / 2, light.Size);
        }

        Place(_spot, spot.Min, spot.Max);
        _spot.Object.SetActive(HasTarget);
        if (Light.Exists())
            spot = AreaOf(Light);
        _corner.Object.SetActive(HasTarget);
        _corner.AnchoredPosition = new Vector2(spot.Max.X, spot.Min.Y) + new Vector2(-_corner.Size.X, _corner.Size.Y) / 2;
        Place(_shades[0], new Vector2(whole.Min.X, spot.Max.Y), whole.Max);
        Place(_shades[1], whole.Min, new Vector2(whole.Max.X, spot.Min.Y));
        Place(_shades[2], new Vector2(whole.Min.X, spot.Min.Y), new Vector2(spot.Min.X, spot.Max.Y));
        Place(_shades[3], new Vector2(spot.Max.X, spot.Min.Y), new Vector2(whole.Max.X, spot.Max.Y));
    }

    private static void Place(RectTransform rect, Vector2 min, Vector2 max)
    {
        rect.AnchoredPosition = (min + max) / 2;
        rect.Size = Vector2.Max(max - min, Vector2.Zero);
    }
}
