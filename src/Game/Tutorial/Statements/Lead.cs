using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Game.Tutorial;

/// <summary>
/// Asks the player to tap an object: a letter explains why, a pointer shows where, and everything else is blocked. The script goes on when
/// one of the <see cref="Until"/> objects has appeared; otherwise it asks again. If one is already there the step is skipped, so a script
/// can start again at any point.
/// </summary>
public sealed class GuideStatementLead : GuideStatement
{
    /// <summary>
    /// Seconds with the lobby at rest after which an object counts as missing, and after which a tap counts as without effect. New players
    /// can read as long as they like.
    /// </summary>
    private const float MissingPatience = 2, EffectPatience = 1.5f;

    private const float LetterGap = 290, CloseGap = 150, MiddleLetter = -330;

    /// <summary>
    /// Units by which a button can be away from its place: it sinks while it is pressed, and comes back a moment after that.
    /// </summary>
    private const float Sink = 6;

    /// <summary>Stays usable during the tutorial, because a new player may want another language.</summary>
    private static readonly ObjectFinder _settings = new("Row/Settings");

    /// <summary>Buttons that lead on and cost nothing. A tap on one of them while a text is shown also presses it.</summary>
    private static readonly ObjectFinder[] _waysOn = [new("PageBar/Row"), new("StoryButton"), new("FormationButton")];

    /// <summary>Object to tap. Without one there is only a text, and any tap goes on.</summary>
    [FromTemplate] private readonly ObjectFinder Finder = default;

    /// <summary>Objects of which one appears when the tap has worked.</summary>
    [FromTemplate] private readonly ObjectFinder[] Until = [];

    [FromTemplate, Names(Named.Text)] private readonly long TextID = 0;
    [FromTemplate] private readonly GuideSender Sender = default;

    /// <summary>Object that stays bright around the one to tap, because the player should read it first.</summary>
    [FromTemplate] private readonly ObjectFinder Light = default;

    /// <summary>Moves the letter up, so that it doesn't cover what it is about.</summary>
    [FromTemplate] private readonly float Lift = 0;

    /// <summary>True when the object is only shown. A tap anywhere goes on and isn't passed on to it.</summary>
    [FromTemplate] private readonly bool Read = false;

    /// <summary>True when a tap on the object that is only shown presses what lies there all the same.</summary>
    [FromTemplate] private readonly bool TakesTap = false;

    /// <summary>True when the player can look around first: nothing is blocked.</summary>
    [FromTemplate] private readonly bool Free = false;

    /// <summary>True when the script goes on also without the object or without an effect, because not every player has it.</summary>
    [FromTemplate] private readonly bool Optional = false;

    private UIPointer? _pointer;

    /// <summary>
    /// True while the player is on the way to a flight and this is about something else.
    /// It would take the flight away from them, so it waits for their return.
    /// </summary>
    private bool IsTooEarly =>
        !Free && UIWindowManager.Instance is { LeadsToFlight: true } windows && !GameTools.IsGuideFinished()
        && !GuideLobby.IsWithin(Finder.FindSceneObject(), windows.FrontWindow?.Object);

    private bool IsReached => Until.Length > 0 && Array.Exists(Until, finder => finder.FindSceneObject() != null);

    public override async Task Execute(GuideMachine runner)
    {
        while (!IsReached)
        {
            if (await Find(runner.Token) is not { } target)
                return;
            await (Free ? Accompany(target, runner.Token) : Point(target, runner.Token));
            if (!Free && ClickableMask.Instance!.WasDetour)
            {
                await GuideLobby.WaitForReturn(EffectPatience, runner.Token);
                continue;
            }

            if (Read || Until.Length == 0)
                return;
            if (!Free)
                await GuideLobby.WaitAtRest(() => IsReached, EffectPatience, runner.Token);
            if (Optional)
                return;
        }
    }

    /// <summary>The object that gets the tap, once it can be tapped and doesn't move. Null when the step is done.</summary>
    private async Task<SceneObject?> Find(CancellationToken token)
    {
        SceneObject? found = null;
        Vector2 place = default;
        while (true)
        {
            bool isOnlyText = string.IsNullOrEmpty(Finder.Path);
            // The window it is about may still be opening.
            await Wait.While(() => !IsReached && (IsTooEarly || isOnlyText && !GuideLobby.IsAtRest), token);
            if (isOnlyText)
                return ClickableMask.Instance!.Object;
            await GuideLobby.WaitAtRest(() => IsReached || IsTooEarly || GuideLobby.IsAtRest && IsThere(), MissingPatience, token);
            if (IsReached)
                return null;
            if (IsTooEarly)
                continue;
            if (found != null)
            {
                GuideWayBack.Forget();
                return found;
            }

            if (Optional)
                return null;
            if (IsAsleep())
            {
                // The player has to do something else first, as completing a fleet or waiting for energy.
                await Wait.While(() => !IsReached && IsAsleep(), token);
                continue;
            }

            await GuideWayBack.Show(this, $"'{Finder.Path}' doesn't come", () => IsReached || IsThere(), token);
        }

        bool IsThere()
        {
            found = null;
            if (Finder.FindSceneObject() is not { } target)
                return false;
            Vector2 now = GuideLobby.CentreOf(target);
            if (now == place && !IsAsleep())
                found = Read ? target : GuideLobby.ReceiverOf(target);
            place = now;
            return found != null;
        }

        bool IsAsleep() => !Read && Finder.FindSceneObject() is { } target && GuideLobby.IsAsleep(target);
    }

    private async Task Point(SceneObject target, CancellationToken token)
    {
        ClickableMask mask = ClickableMask.Instance!;
        SceneObject? settings = GameTools.IsGuideFinished() || Read || target == mask.Object ? null : _settings.FindSceneObject();
        if (settings != null && GuideLobby.ReceiverOf(settings) == null)
            settings = null;
        using var shown = CancellationTokenSource.CreateLinkedTokenSource(token);
        try
        {
            mask.SetSelfControl(Read || target == mask.Object);
            if (target != mask.Object)
                mask.CreateForwarder(mask.AreaOf(target).Centre, mask.AreaOf(target).Size, ClickableMask.InputType.Click, target);
            mask.Light = Light.FindSceneObject();
            if (settings != null)
                mask.LeaveOpen(settings);
            ShowWay(target);
            Task tapped = mask.Show(waitFired: true, shown.Token);
            Vector2 place = GuideLobby.CentreOf(target);
            bool hasMoved = false;
            await Wait.Until(() =>
            {
                if (tapped.IsCompleted || mask.IsLeft || IsReached || !target.Exists() || !target.ActiveInHierarchy)
                    return true;
                Vector2 now = GuideLobby.CentreOf(target);
                if (hasMoved && now == place) // its window was still moving
                {
                    HideWay();
                    ShowWay(target);
                }

                hasMoved = now != place;
                place = now;
                return false;
            }, token);
        }
        finally
        {
            shown.Cancel();
            mask.Hide();
            HideWay();
        }

        if (mask.IsLeft)
            throw new GuideStrayedException($"{Place}: the player wants to hear no more");
        if (mask.TappedAt is { } tap && Interface.Hit(tap)?.Object is { } meant
            && (TakesTap
                ? target.Rect.Contains(tap)
                : target == mask.Object && Array.Exists(_waysOn, way => GuideLobby.IsWithin(meant, way.FindSceneObject()))
                    && UIPageButtonBar.Instance?.IsLastPlace(tap) != true))
        {
            Pointers.ClickAt(tap);
        }
    }

    /// <summary>
    /// Shows the way without blocking anything, until the object is gone, covered or disabled. After the tutorial a tap on another object
    /// ends the guide.
    /// </summary>
    private async Task Accompany(SceneObject target, CancellationToken token)
    {
        Vector2 place = GuideLobby.CentreOf(target);
        bool hasOtherPlans = false;
        Pointers.AnyDown += OnAnyDown;
        try
        {
            ShowWay(target);
            await Wait.While(() =>
            {
                bool isAtRest = GuideLobby.IsAtRest, hasMessage = UIWindowManager.Instance?.IsWindowOpened(ZDefine.WINDOW_FLOATING) == true;
                _pointer?.Show(isAtRest); // hidden while a window opens, which may already cover the object
                UIGuideLetter.Instance!.Show(isAtRest && !hasMessage, this); // it would lie over the message
                return !hasOtherPlans && !IsReached && target.Exists() && target.ActiveInHierarchy && !GuideLobby.IsShut(target)
                    && (!isAtRest || Vector2.Distance(GuideLobby.CentreOf(target), place) < Sink
                        && GuideLobby.ReceiverOf(target) != null && !GuideLobby.IsAsleep(target));
            }, token);
        }
        finally
        {
            Pointers.AnyDown -= OnAnyDown;
            HideWay();
        }

        if (hasOtherPlans)
            throw new GuideStrayedException($"{Place}: something else was tapped");

        void OnAnyDown(PointerEvent pointer) => hasOtherPlans |= GameTools.IsGuideFinished()
            && Pointers.ReceiverOf<IPointerClick>(Interface.Hit(pointer.Position)?.Object) is { } tapped
            && tapped != GuideLobby.ReceiverOf(target);
    }

    private void ShowWay(SceneObject target)
    {
        ClickableMask mask = ClickableMask.Instance!;
        bool isAnywhere = target == mask.Object;
        Area area = isAnywhere ? default : mask.AreaOf(target);
        float gap = Read ? CloseGap : LetterGap;
        if (!isAnywhere && !Read) // a pointer would ask for a tap on the object
            _pointer = GuidePointers.PointAt(target, isInUse: Free);
        if (TextID > 0)
            UIGuideLetter.Instance!.Show(Sender, TextID,
                Lift + (isAnywhere ? MiddleLetter : GuidePointers.IsLow(area) ? area.Max.Y + gap : area.Min.Y - gap),
                goesOn: isAnywhere || Read, this);
    }

    /// <summary>Removes only the pointer and letter of this step: another script may show some, too.</summary>
    private void HideWay()
    {
        GuidePointers.Remove(_pointer);
        _pointer = null;
        UIGuideLetter.Instance?.Hide(this);
    }
}
