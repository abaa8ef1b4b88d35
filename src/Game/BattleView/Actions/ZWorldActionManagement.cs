using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Runs the actions that interrupt the battle, one at a time.</summary>
public sealed class ZWorldActionManagement : Component
{
    private readonly CancellationTokenSource ActionCancellationSource = new();

    public ZWorldBehaviour WorldBehaviour { get; private set; } = null!;

    /// <summary>The action that was started last; it may be over.</summary>
    public IZWorldActionProvider? ActionOccupiedProvider { get; private set; }

    public bool HasOccupiedAction => ActionOccupiedProvider is { ActionOccupied: true };

    /// <summary>Starts the action. False while another one runs or the battle is frozen.</summary>
    public bool TryStartAction(IZWorldActionProvider provider)
    {
        if (HasOccupiedAction || WorldBehaviour.IsFreezed)
            return false;
        ActionOccupiedProvider = provider;
        provider.StartAction(ActionCancellationSource.Token);
        return true;
    }

    /// <summary>
    /// Plays the cinema and returns whether the player tapped in time. Without a visual of receiver or caster nothing plays, and the given
    /// answer comes back.
    /// </summary>
    /// <param name="root">Parent of the request for the tap.</param>
    /// <param name="answer">The answer of a replay or of the autopilot; null to ask the player.</param>
    public async Task<bool?> StartQTE(
        Design.QTEType data, ZEntityBehaviour? receiver, ZEntityBehaviour? caster, SceneObject root, bool? answer)
    {
        if (HasOccupiedAction || receiver?.VisualNode is not { } player || caster?.VisualNode is not { } opponent)
            return answer;
        if (!WorldBehaviour.Assets.QTEAssets.TryGetValue(data.Operation, out QTECinema? cinema))
            throw new ArgumentException($"cannot resolve QTE asset '{data.Operation}'");
        var context = new QTECinemaContext(WorldBehaviour.MainCamera, root,
            new QTELink(player, QTELinkType.Player), new QTELink(opponent, QTELinkType.Opponent));
        return (await cinema.Play(context, answer, ActionCancellationSource.Token)).isActivated;
    }

    protected override void OnCreated() => WorldBehaviour = Get<ZWorldBehaviour>()!;

    protected override void OnDestroyed() => ActionCancellationSource.Cancel();
}
