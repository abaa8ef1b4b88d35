using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>
/// Leads the player's finger: a letter says why, a pointer where, and all else sleeps. It goes on when the tap has had its
/// effect; when that doesn't come it points again. Whoever is further already is left in peace, so that a script can begin
/// anew anywhere.
/// </summary>
public sealed class GuideStatementLead : GuideStatement
{
    /// <summary>Seconds at rest after which something is taken as missing. Somebody new may read as long as they like.</summary>
    private const float MissingPatience = 2, EffectPatience = 1.5f;

    private const float LetterGap = 290, CloseGap = 150, MiddleLetter = -330;

    /// <summary>Never asleep in the tutorial: somebody new may want another language.</summary>
    private static readonly ObjectFinder _settings = new("Row/Settings");

    /// <summary>Who taps one of these while there is only something to read means it: it leads on, and costs nothing.</summary>
    private static readonly ObjectFinder[] _waysOn = [new("PageBar/Row"), new("StoryButton"), new("FormationButton")];

    /// <summary>What to tap. Without one any tap will do: there is only something to read.</summary>
    [FromTemplate] private readonly ObjectFinder Finder = default;

    /// <summary>What is there afterwards, one of them.</summary>
    [FromTemplate] private readonly ObjectFinder[] Until = [];

    [FromTemplate, Names(Named.Text)] private readonly long TextID = 0;
    [FromTemplate] private readonly GuideSender Sender = default;

    /// <summary>What stays bright around it, because one should read it first.</summary>
    [FromTemplate] private readonly ObjectFinder Light = default;

    /// <summary>Moves the letter up, away from what it talks about.</summary>
    [FromTemplate] private readonly float Lift = 0;

    /// <summary>The thing is only shown: a tap anywhere goes on and doesn't reach it.</summary>
    [FromTemplate] private readonly bool Read = false;

    /// <summary>The player may look around first: nothing sleeps.</summary>
    [FromTemplate] private readonly bool Free = false;

    /// <summary>A script goes on without a thing that not every player has, and without an effect that not every player gets.</summary>
    [FromTemplate] private readonly bool Optional = false;

    private UIPointer? _pointer;

    private bool IsReached => Until.Length > 0 && Array.Exists(Until, finder => finder.FindSceneObject() != null);

    public override async Task Execute(GuideMachine runner)
    {
        while (!IsReached)
        {
            if (await Find(runner.Token) is not { } target)
                return;
            await (Free ? Accompany(target, runner.Token) : Point(target, runner.Token));
            if (ClickableMask.Instance!.WasDetour)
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

    /// <summary>Whatever would get a tap there, once it does and stands still. Null when there is nothing more to do.</summary>
    private async Task<SceneObject?> Find(CancellationToken token)
    {
        if (string.IsNullOrEmpty(Finder.Path))
            return ClickableMask.Instance!.Object;
        SceneObject? found = null;
        Vector2 place = default;
        while (true)
        {
            await GuideLobby.WaitAtRest(() => IsReached || GuideLobby.IsAtRest && IsThere(), MissingPatience, token);
            if (IsReached)
                return null;
            if (found != null)
            {
                GuideWayBack.Forget();
                return found;
            }

            if (Optional)
                return null;
            if (IsAsleep())
            {
                // The player has something else to do first: a fleet to complete, energy to win back.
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
            (Vector2 place, bool hasMoved) = (GuideLobby.CentreOf(target), false);
            await Wait.Until(() =>
            {
                if (tapped.IsCompleted || mask.IsLeft || IsReached || !target.Exists() || !target.ActiveInHierarchy)
                    return true;
                Vector2 now = GuideLobby.CentreOf(target);
                if (hasMoved && now == place) // its window was still coming in
                {
                    HideWay();
                    ShowWay(target);
                }

                (place, hasMoved) = (now, now != place);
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
        if (target == mask.Object && mask.TappedAt is { } tap && Interface.Hit(tap)?.Object is { } meant && Array.Exists(_waysOn, way => GuideLobby.IsWithin(meant, way.FindSceneObject())))
            Pointers.ClickAt(tap);
    }

    /// <summary>
    /// Until the thing is gone, lies below something else, or can't be used any more. Whoever has finished the tutorial and taps another thing has
    /// other plans.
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
                bool isAtRest = GuideLobby.IsAtRest;
                _pointer?.Show(isAtRest); // a window that comes may already cover the thing
                return !hasOtherPlans && !IsReached && target.Exists() && target.ActiveInHierarchy && !GuideLobby.IsShut(target)
                    && (!isAtRest || GuideLobby.CentreOf(target) == place && GuideLobby.ReceiverOf(target) != null && !GuideLobby.IsAsleep(target));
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
            && Pointers.ReceiverOf<IPointerClick>(Interface.Hit(pointer.Position)?.Object) is { } tapped && tapped != GuideLobby.ReceiverOf(target);
    }

    private void ShowWay(SceneObject target)
    {
        ClickableMask mask = ClickableMask.Instance!;
        bool isAnywhere = target == mask.Object;
        Area area = isAnywhere ? default : mask.AreaOf(target);
        float gap = Read ? CloseGap : LetterGap;
        if (!isAnywhere && !Read) // a pointer asks for a tap right there
            _pointer = GuidePointers.PointAt(target, isInUse: Free);
        if (TextID > 0)
            UIGuideLetter.Instance!.Show(Sender, TextID, Lift + (isAnywhere ? MiddleLetter : GuidePointers.IsLow(area) ? area.Max.Y + gap : area.Min.Y - gap), goesOn: isAnywhere || Read, this);
    }

    /// <summary>Only its own: another script may lead the player, too.</summary>
    private void HideWay()
    {
        GuidePointers.Remove(_pointer);
        _pointer = null;
        UIGuideLetter.Instance?.Hide(this);
    }
}
