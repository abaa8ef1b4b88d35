using Zentor.Engine;

namespace Zentor.Game.BattleView;

public enum QTELinkType
{
    Player = 0,
    Opponent = 1,
}

/// <summary>An aircraft of the battle whose copy plays a part in a cinema.</summary>
public readonly record struct QTELink(SceneObject CopyFrom, QTELinkType LinkCase);

public readonly record struct QTEResult(bool isActivated);

/// <param name="PrevCamera">The battle's camera. It is off while the cinema plays.</param>
/// <param name="UICanvas">Parent of the request for the tap.</param>
public readonly record struct QTECinemaContext(Engine.Camera PrevCamera, SceneObject UICanvas, params QTELink[] Bindings);

/// <summary>
/// A short film in the middle of a battle, with copies of the aircraft in it. It may ask for a tap and has an ending for hit and miss.
/// After it, also after a failure, the copies are destroyed and the battle's camera is on again.
/// </summary>
public sealed class QTECinema : Component
{
    /// <summary>Layer of the copies. Only the cinema's own camera draws it.</summary>
    private const int CopyLayer = 29;

    [FromTemplate] private readonly TimelineDirector Director = null!;
    [FromTemplate] private readonly Timeline PerformAsset = null!;
    [FromTemplate(Optional = true)] private readonly Timeline? SuccessAsset = null;
    [FromTemplate(Optional = true)] private readonly Timeline? FailedAsset = null;

    /// <summary>The action that the film asks for, in seconds of game time after its start. Null for a film that asks for none.</summary>
    [FromTemplate(Optional = true)] private readonly QTEActionTiming? ActionAsset = null;

    [FromTemplate] private readonly QTEExposeLink[] Links = [];

    /// <summary>A place in the cinema for the copy of an aircraft.</summary>
    public sealed class QTEExposeLink
    {
        public SceneObject Parent = null!;
        public QTELinkType LinkCase;
    }

    public bool Asks => ActionAsset != null;

    /// <param name="answer">The answer of a replay or of the autopilot; null to ask the player.</param>
    public async Task<QTEResult> Play(QTECinemaContext ctx, bool? answer, CancellationToken token)
    {
        QTEActionTiming asking = ActionAsset ?? throw new InvalidOperationException($"{this} asks for nothing");
        List<SceneObject> made = Begin(ctx);
        try
        {
            await Wait.Seconds(asking.Timing, token);
            SceneObject asked = asking.Action.Instantiate(ctx.UICanvas);
            made.Add(asked);
            QTEAction action = asked.Get<QTEAction>()!;
            await action.Run(answer, token);
            await PlayToEnd(action.Activated ? SuccessAsset : FailedAsset, token);
            return new QTEResult(action.Activated);
        }
        finally
        {
            End(ctx, made);
        }
    }

    /// <summary>Plays a film that asks for nothing. A tap or a key skips it.</summary>
    public async Task PlayWithoutAction(QTECinemaContext ctx, CancellationToken token)
    {
        List<SceneObject> made = Begin(ctx);
        try
        {
            await Wait.While(() => Director.IsPlaying && !IsTapped(), token);
        }
        finally
        {
            End(ctx, made);
        }
    }

    private static bool IsTapped()
    {
        for (int i = 0; i < Input.Events.Count; i++)
            if (Input.Events[i].Kind is InputKind.PointerDown or InputKind.KeyDown)
                return true;
        return false;
    }

    private List<SceneObject> Begin(QTECinemaContext ctx)
    {
        var made = new List<SceneObject>();
        Object.SetActive(true);
        foreach (QTELink link in ctx.Bindings)
        {
            if (Array.Find(Links, place => place.LinkCase == link.LinkCase) is not { } place || !link.CopyFrom.Exists())
                continue;
            SceneObject copy = link.CopyFrom.Copy(place.Parent);
            copy.Transform.LocalPosition = default; // the aircraft may have been banking or moving
            copy.Transform.LocalRotation = System.Numerics.Quaternion.Identity;
            copy.SetLayerOfAll(CopyLayer);
            copy.SetActive(true);
            made.Add(copy);
        }

        ctx.PrevCamera.Enabled = false;
        Director.Play(PerformAsset);
        return made;
    }

    /// <summary>Waits until the director stops, not for the timeline's end: one that fails stops early and starts again at 0.</summary>
    private async Task PlayToEnd(Timeline? timeline, CancellationToken token)
    {
        if (timeline == null)
            return;
        Director.Play(timeline);
        await Wait.While(() => Director.IsPlaying, token);
    }

    private void End(QTECinemaContext ctx, List<SceneObject> made)
    {
        foreach (SceneObject thing in made)
        {
            if (!thing.Exists())
                continue;
            thing.SetActive(false); // it is destroyed at the frame's end, but mustn't cover the battle any more
            thing.Destroy();
        }

        if (ctx.PrevCamera.Exists())
            ctx.PrevCamera.Enabled = true;
        if (!Object.Exists())
            return; // the battle was closed during the film
        Director.Stop();
        Object.SetActive(false);
    }
}
