using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// A film in the battle's own scene that asks for a tap, while the battle goes on. It holds the battle, as far as other actions
/// go, until the film is over.
/// </summary>
public sealed class QTEBehaviour : Component, IZWorldActionProvider
{
    /// <summary>By real time. What is asked watches its own taps.</summary>
    [FromTemplate] private readonly QTEActionTiming ActTiming = null!;

    [FromTemplate] private readonly TimelineDirector Director = null!;

    private ZWorldBehaviour WorldBehaviour = null!;

    /// <summary>Whom it is about.</summary>
    public ZEntityBehaviour? Entity { get; private set; }

    /// <summary>Of the last time.</summary>
    public QTEResult Result { get; private set; }

    public bool ActionOccupied { get; private set; }

    public void Assign(ZWorldBehaviour world, ZEntityBehaviour? target) => (WorldBehaviour, Entity) = (world, target);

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
            // Also after a failure: no other action could begin for the rest of the battle.
            GameTools.Destroy(asked);
            if (!IsDestroyed)
                Director.Stop();
            ActionOccupied = false;
        }
    }
}
