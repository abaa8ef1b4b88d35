using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

public sealed class ZEntityBehaviourPlayTimeline : ZEntityBehaviourComponentSelector<TimelineDirector>
{
    private ZWorldBehaviour? _world;

    /// <summary>The timeline to play; null for the director's own.</summary>
    [FromTemplate(Optional = true)]
    public Timeline? Playable { get; set; }

    public TemplateEvent FinishedEvent { get; } = new();

    public override Fixed Length => (float)(Playable?.Duration ?? Target.Duration);

    public override void OnEvent(ZWorldBehaviour world) => Play(world).Forget();

    /// <summary>Starts the boss's music. Templates bind it to the end of a boss's entrance.</summary>
    [BoundInTemplate]
    public void OnBossFight() => _world?.BattleUIBehaviour?.OnBossFight();

    private async Task Play(ZWorldBehaviour world)
    {
        _world = world;
        using ZEntityBehaviourSelection<TimelineDirector> selection = Select(world);
        await (Playable == null
            ? world.GameTimer.PlayAwaitable(selection.Asset)
            : world.GameTimer.PlayAwaitable(selection.Asset, Playable, TimelineWrap.Hold));
        FinishedEvent.Raise();
    }
}
