using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Game.Tutorial;

/// <summary>
/// Leads the player's finger: a letter says why, a pointer where, and all else sleeps. It goes on when the tap has had its
/// effect; when that doesn't come it points again. Whoever is further already is left in peace, so that a script can begin
/// anew anywhere.
/// </summary>
public sealed class GuideStatementLead : GuideStatement
{
    /// <summary>Real seconds after which something is taken as missing. Somebody new may read as long as they like.</summary>
    private const float Patience = 20, OptionalPatience = 4, EffectPatience = 6;

    private const float PointerGap = 8, LetterGap = 290, CloseGap = 150, Bobbing = 0.45f;

    /// <summary>What to tap. Without one any tap will do: there is only something to read.</summary>
    [FromTemplate] private readonly ObjectFinder Finder = default;

    /// <summary>What is there afterwards, one of them.</summary>
    [FromTemplate] private readonly ObjectFinder[] Until = [];

    [FromTemplate, Names(Named.Text)] private readonly long TextID = 0;
    [FromTemplate] private readonly GuideSender Sender = default;

    /// <summary>The thing is only shown: a tap anywhere goes on and doesn't reach it.</summary>
    [FromTemplate] private readonly bool Read = false;

    /// <summary>A script goes on without a thing that not every player has, and without an effect that not every player gets.</summary>
    [FromTemplate] private readonly bool Optional = false;

    private bool IsReached => Until.Length > 0 && Array.Exists(Until, finder => finder.FindSceneObject() != null);

    public override async Task Execute(GuideMachine runner)
    {
        for (int tries = 0; !IsReached; tries++)
        {
            if (await Find(runner.Token) is not { } target)
            {
                if (Optional || IsReached)
                    return;
                throw new InvalidOperationException($"'{Finder.Path}' doesn't come");
            }

            if (tries > 0 && Optional)
                return;
            if (tries > 0)
                Log.Info($"[Guide] {Place}: the tap had no effect, it points again");
            await Point(target, runner.Token);
            if (Read || Until.Length == 0)
                return;
            await WaitFor(() => IsReached, EffectPatience, runner.Token);
        }
    }

    /// <summary>Whatever would get a tap there, once it does and stands still. Null when it doesn't come.</summary>
    private async Task<SceneObject?> Find(CancellationToken token)
    {
        if (string.IsNullOrEmpty(Finder.Path))
            return ClickableMask.Instance!.Object;
        SceneObject? found = null;
        Vector3 place = default;
        await WaitFor(() =>
        {
            if (IsReached)
                return true;
            SceneObject? target = Finder.FindSceneObject();
            if (target == null || ZLobbyModule.Instance is { IsBusy: true } || ZMonitor.Exist(ZDefine.LOCKER_KEY_UI_INTERACTABLE))
                return false;
            Vector3 now = target.Rect.ToWorld(new Vector3(target.Rect.Area.Centre, 0));
            bool still = now == place;
            place = now;
            if (!still)
                return false;
            found = Read ? target : Pointers.ReceiverOf<IPointerClick>(Interface.Hit(new Vector2(now.X, now.Y))?.Object);
            return found != null && (Read || IsWithin(found, target) || IsWithin(target, found));
        }, Optional ? OptionalPatience : GameTools.IsGuideFinished() ? Patience : float.PositiveInfinity, token);
        return IsReached ? null : found;
    }

    private async Task Point(SceneObject target, CancellationToken token)
    {
        ClickableMask mask = ClickableMask.Instance!;
        bool anywhere = Read || target == mask.Object;
        Area area = target == mask.Object ? new Area(Vector2.Zero, Vector2.Zero) : mask.AreaOf(target);
        bool above = area.Centre.Y < 60; // there is more room there
        float gap = Read ? CloseGap : LetterGap;
        using var shown = CancellationTokenSource.CreateLinkedTokenSource(token);
        try
        {
            mask.SetSelfControl(anywhere);
            if (target != mask.Object)
            {
                mask.CreateForwarder(area.Centre, area.Size, ClickableMask.InputType.Click, target);
                if (!Read) // a pointer asks for a tap right there
                    GuidePointers.Create(new Vector2(area.Centre.X, above ? area.Max.Y + PointerGap : area.Min.Y - PointerGap),
                        above ? GuideExecutionCreatePointer.Direction.Down : GuideExecutionCreatePointer.Direction.Up, Bobbing);
            }

            if (TextID > 0)
                UIGuideLetter.Instance!.Show(Sender, TextID, target == mask.Object ? 0 : above ? area.Max.Y + gap : area.Min.Y - gap, anywhere);
            Task tapped = mask.Show(waitFired: true, shown.Token);
            await Wait.Until(() => tapped.IsCompleted || IsReached || !target.Exists() || !target.ActiveInHierarchy, token);
        }
        finally
        {
            shown.Cancel();
            mask.Hide();
            GuidePointers.Clear();
            UIGuideLetter.Instance?.Hide();
        }
    }

    private static Task WaitFor(Func<bool> condition, float seconds, CancellationToken token)
    {
        double end = Time.RealNow + seconds;
        return Wait.Until(() => condition() || Time.RealNow >= end, token);
    }

    private static bool IsWithin(SceneObject? node, SceneObject above)
    {
        while (node != null && node != above)
            node = node.Parent;
        return node != null;
    }
}
