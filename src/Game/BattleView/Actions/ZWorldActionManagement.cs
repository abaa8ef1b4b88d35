using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Lets one action at a time take the battle over.</summary>
public sealed class ZWorldActionManagement : Component
{
    private readonly CancellationTokenSource ActionCancellationSource = new();

    public ZWorldBehaviour WorldBehaviour { get; private set; } = null!;

    /// <summary>The last one started.</summary>
    public IZWorldActionProvider? ActionOccupiedProvider { get; private set; }

    public bool HasOccupiedAction => ActionOccupiedProvider is { ActionOccupied: true };

    /// <summary>False while another one runs or the battle is frozen.</summary>
    public bool TryStartAction(IZWorldActionProvider provider)
    {
        if (HasOccupiedAction || WorldBehaviour.IsFreezed)
            return false;
        ActionOccupiedProvider = provider;
        provider.StartAction(ActionCancellationSource.Token);
        return true;
    }

    /// <summary>Plays the cinema and gives the player's answer; null when there is nobody to ask.</summary>
    /// <param name="root">Where the question is shown.</param>
    /// <param name="answer">Known beforehand when nobody flies.</param>
    public async Task<bool?> StartQTE(Design.QTEType data, ZEntityBehaviour? receiver, ZEntityBehaviour? caster, SceneObject root, bool? answer)
    {
        if (HasOccupiedAction || receiver?.VisualNode is not { } player || caster?.VisualNode is not { } opponent)
            return answer;
        if (!WorldBehaviour.Assets.QTEAssets.TryGetValue(data.Operation, out QTECinema? cinema))
            throw new ArgumentException($"cannot resolve QTE asset '{data.Operation}'");
        var context = new QTECinemaContext(WorldBehaviour.MainCamera, root, new QTELink(player, QTELinkType.Player), new QTELink(opponent, QTELinkType.Opponent));
        return (await cinema.Play(context, answer, ActionCancellationSource.Token)).isActivated;
    }

    protected override void OnCreated() => WorldBehaviour = Get<ZWorldBehaviour>()!;

    protected override void OnDestroyed() => ActionCancellationSource.Cancel();
}
