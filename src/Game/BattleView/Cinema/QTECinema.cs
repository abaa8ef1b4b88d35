using Zentor.Engine;

namespace Zentor.Game.BattleView;

public enum QTELinkType
{
    Player = 0,
    Opponent = 1,
}

/// <summary>Something of the battle that plays a part in a cinema.</summary>
public readonly record struct QTELink(SceneObject CopyFrom, QTELinkType LinkCase);

public readonly record struct QTEResult(bool isActivated);

/// <param name="PrevCamera">It shows the battle, and nothing while the cinema plays.</param>
/// <param name="UICanvas">Where the player's part of it is shown.</param>
public readonly record struct QTECinemaContext(Engine.Camera PrevCamera, SceneObject UICanvas, params QTELink[] Bindings);

/// <summary>
/// A short film in the middle of a battle, with copies of whoever is in it. It may ask for a tap at the right time, and goes
/// on as that goes. Whatever happens, the battle gets its camera back and the copies are gone.
/// </summary>
public sealed class QTECinema : Component
{
    /// <summary>Only the cinema's own camera looks there.</summary>
    private const int CopyLayer = 29;

    [FromTemplate] private readonly TimelineDirector Director = null!;
    [FromTemplate] private readonly Timeline PerformAsset = null!;
    [FromTemplate(Optional = true)] private readonly Timeline? SuccessAsset = null;
    [FromTemplate(Optional = true)] private readonly Timeline? FailedAsset = null;

    /// <summary>By game time. None for a film that asks for nothing.</summary>
    [FromTemplate(Optional = true)] private readonly QTEActionTiming? ActionAsset = null;

    [FromTemplate] private readonly QTEExposeLink[] Links = [];

    /// <summary>A place within the cinema for a copy.</summary>
    public sealed class QTEExposeLink
    {
        public SceneObject Parent = null!;
        public QTELinkType LinkCase;
    }

    public bool Asks => ActionAsset != null;

    /// <param name="answer">Known beforehand when nobody is there to be asked: the cinema shows it.</param>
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

    /// <summary>Whoever has seen it often enough taps it away.</summary>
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
            copy.Transform.LocalPosition = default; // it may have been on its way
            copy.Transform.LocalRotation = System.Numerics.Quaternion.Identity;
            copy.SetLayerOfAll(CopyLayer);
            copy.SetActive(true);
            made.Add(copy);
        }

        ctx.PrevCamera.Enabled = false;
        Director.Play(PerformAsset);
        return made;
    }

    /// <summary>One that fails stops, and its time begins anew: so the end is when it doesn't play any more.</summary>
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
            if (thing.Exists())
                thing.Destroy();
        if (ctx.PrevCamera.Exists())
            ctx.PrevCamera.Enabled = true;
        if (!Object.Exists())
            return; // the battle went away in the middle of it
        Director.Stop();
        Object.SetActive(false);
    }
}
