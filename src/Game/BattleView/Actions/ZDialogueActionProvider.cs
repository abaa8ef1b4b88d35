using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Game.BattleView;

/// <summary>The battle stands still for a guide, until that has told its thing or failed.</summary>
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
