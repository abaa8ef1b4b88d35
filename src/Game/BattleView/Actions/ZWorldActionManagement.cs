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

    protected override void OnCreated() => WorldBehaviour = Get<ZWorldBehaviour>()!;

    protected override void OnDestroyed() => ActionCancellationSource.Cancel();
}
