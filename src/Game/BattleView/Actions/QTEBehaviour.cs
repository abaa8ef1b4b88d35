using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// A film in the battle's own scene that asks for a tap while the battle goes on. No other action can start until it is over.
/// </summary>
public sealed class QTEBehaviour : Component, IZWorldActionProvider
{
    /// <summary>The tap that is asked for, and the real seconds after the film's start at which it appears.</summary>
    [FromTemplate] private readonly QTEActionTiming ActTiming = null!;

    [FromTemplate] private readonly TimelineDirector Director = null!;

    private ZWorldBehaviour WorldBehaviour = null!;

    /// <summary>The entity that the film is about.</summary>
    public ZEntityBehaviour? Entity { get; private set; }

    /// <summary>Whether the player tapped in time when it last played.</summary>
    public QTEResult Result { get; private set; }

    public bool ActionOccupied { get; private set; }

    public void Assign(ZWorldBehaviour world, ZEntityBehaviour? target)
    {
        WorldBehaviour = world;
        Entity = target;
    }

    public void StartAction(CancellationToken token) => Run(token).Forget($"{this}");

    private async Task Run(CancellationToken token)
    {
        ActionOccupied = true;
        SceneObject? asked = null;
        try
        {
            Director.Play();
            await Wait.RealSeconds(ActTiming.Timing, token);
            asked = WorldBehaviour.Instantiate2D(ActTiming.Action);
            QTEAction action = asked.Get<QTEAction>()!;
            await Wait.Until(() => action.Activated || !Director.IsPlaying, token);
            Result = new QTEResult(action.Activated);
            await Wait.While(() => Director.IsPlaying, token);
        }
        finally
        {
            // Also after a failure: otherwise no other action could start for the rest of the battle.
            GameTools.Destroy(asked);
            if (!IsDestroyed)
                Director.Stop();
            ActionOccupied = false;
        }
    }
}
