using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Game.BattleView;

/// <summary>Runs a guide while the battle is frozen, and lets the battle go on when the guide is over or has failed.</summary>
public sealed class ZDialogueActionProvider(GuideUnit asset, ZWorldBehaviour world) : IZWorldActionProvider
{
    public bool ActionOccupied { get; private set; }

    public void StartAction(CancellationToken token) => Run().Forget(asset.Path);

    private async Task Run()
    {
        ActionOccupied = true;
        world.Freeze(true);
        try
        {
            await GuideManager.Instance!.Run(asset);
        }
        finally
        {
            ActionOccupied = false;
            if (world.Exists())
            {
                world.Unfreeze();
                world.GiveBackControls();
            }
        }
    }
}
