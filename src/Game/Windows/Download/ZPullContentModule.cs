using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Fetches all new content while the player watches a bar, then restarts the game with it. What broke off goes on where it
/// stopped.
/// </summary>
public sealed class ZPullContentModule : Module
{
    [FromTemplate] private readonly ZModuleProgressBehaviour Progress = null!;
    [FromTemplate] private readonly SoundClip MainBGM = null!;

    public override void OnLoaded() => RunProcedural().Forget(nameof(ZPullContentModule));

    private async Task RunProcedural()
    {
        AudioManager.PlayMusic(MainBGM);
        Progress.SetDescription(LocalizationManager.Get(ZDefine.LOCALIZATION_DOWNLOADING));
        Progress.SetPercentage(0);
        while (!await PullAsync())
            if (!await WantsToRetry())
                break;
        ZUtility.RestartGame();
    }

    /// <summary>Passes until nothing is missing any more. False when one of them failed.</summary>
    private async Task<bool> PullAsync()
    {
        try
        {
            while (await ZContentPipeline.GetPullInfoAsync() is { totalSize: > 0 } info)
            {
                IAsyncOperation pull = AssetBundleLoader.Pull(info);
                while (!pull.isDone)
                {
                    Progress.SetPercentage(pull.progress);
                    await Wait.NextFrame(Destroyed);
                }

                if (pull.error is { } error)
                    throw error;
                AssetBundleLoader.ClearUnusedCache();
                Progress.SetPercentage(1);
            }

            return true;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, "download");
            return false;
        }
    }

    private static async Task<bool> WantsToRetry() => await MessageBox.Instance!.Show(
        ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE, StartException.UnlessDiskIsFull(ZDefine.LOCALIZATION_DOWNLOAD_ERROR), MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning) == MessageBox.UserSelection.Yes;
}
