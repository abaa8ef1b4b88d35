using System.Numerics;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Downloads new content and restarts the game. The player can fly a small battle meanwhile. An interrupted download is continued.
/// </summary>
public sealed class ZPullContentModule : Module
{
    [FromTemplate] private readonly ZModuleProgressBehaviour Progress = null!;

    /// <summary>Parent of the battle's interface.</summary>
    [FromTemplate] private readonly SceneObject Root2D = null!;

    /// <summary>Row of <see cref="Design.StageTryout"/> with the aircraft and the stage.</summary>
    [FromTemplate] private readonly long TryoutID = 0;

    [FromTemplate] private readonly SoundClip MainBGM = null!;
    [FromTemplate(Optional = true)] private readonly SoundClip? SubBGM = null;

    /// <summary>The counter for gold with its picture.</summary>
    [FromTemplate] private readonly SceneObject _gold = null!;

    [FromTemplate] private readonly UIText EarnGoldText = null!;

    /// <summary>Seconds for which new gold shakes the counter: at the beginning (x), and at the highest number (y).</summary>
    [FromTemplate] private readonly Vector2 PunchDuration = new(0.3f, 0.5f);

    [FromTemplate] private readonly Vector3 PunchScaleMin = new(0.1f);
    [FromTemplate] private readonly Vector3 PunchScaleMax = new(0.4f);
    [FromTemplate] private readonly int MaxGold = 999;

    /// <summary>Shown until the player steers: it may be the first flight.</summary>
    [FromTemplate] private readonly SceneObject _hint = null!;

    private ZWorldBehaviour? m_WorldBehaviour;
    private ZWorldConfig m_Config;
    private ScreenAwake? _awake;

    public override Task OnLoad => Load();

    public override Task OnUnload
    {
        get
        {
            _awake?.Dispose();
            ZGlobalBehaviour.Reset();
            return Task.CompletedTask;
        }
    }

    public override void OnLoaded()
    {
        // Keeps the screen on, because the player may touch nothing during the download.
        _awake = new ScreenAwake(LocalizationManager.Get(ZDefine.LOCALIZATION_DOWNLOADING));
        RunProcedural().Forget();
    }

    /// <summary>Loads the battle. If its content is missing, only the progress bar is shown.</summary>
    private async Task Load()
    {
        try
        {
            m_Config = ZGameModule.GetTryoutConfig(TryoutID, applyItemLevels: false, applySpEquip: false);
            ZWorldBehaviour world = Scenes.FindComponent<ZWorldBehaviour>()
                ?? throw new InvalidOperationException("the battle's scene isn't loaded");
            await world.PreloadAsync(m_Config, ZWorldFlags.MiniGame);
            m_WorldBehaviour = world;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, "the battle beside the download");
        }
    }

    private async Task RunProcedural()
    {
        AudioManager.PlayMusic(MainBGM);
        AudioManager.PlayMusic(SubBGM, isSubChannel: true);
        _gold.SetActive(m_WorldBehaviour != null);
        if (m_WorldBehaviour is { } battle)
        {
            battle.EnvironmentDeployer.Locate2D(Root2D);
            battle.CreateAsMiniGame(m_Config);
            MiniGameUpdate(battle.World!.CalcuateScore!).Forget();
            _hint.SetActive(true);
            HideHint(battle).Forget();
        }

        Progress.SetDescription(LocalizationManager.Get(ZDefine.LOCALIZATION_DOWNLOADING));
        Progress.SetPercentage(0);
        while (!await PullAsync())
            if (!await WantsToRetry())
                break;
        ZUtility.RestartGame();
    }

    /// <summary>Downloads until nothing is missing. False when a download has failed.</summary>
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

    /// <summary>Asks whether to try again. The battle is frozen meanwhile.</summary>
    private async Task<bool> WantsToRetry()
    {
        m_WorldBehaviour?.Freeze(true);
        MessageBox.UserSelection answer = await MessageBox.Instance!.Show(
            ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE, StartException.UnlessDiskIsFull(ZDefine.LOCALIZATION_DOWNLOAD_ERROR),
            MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning);
        m_WorldBehaviour?.Unfreeze();
        return answer == MessageBox.UserSelection.Yes;
    }

    private async Task HideHint(ZWorldBehaviour battle)
    {
        await Wait.Until(() => battle.MoveBehaviour is { HaveControl: true }, Destroyed);
        _hint.SetActive(false);
    }

    /// <summary>Updates the counter. The more gold there is, the more it shakes.</summary>
    private async Task MiniGameUpdate(ZCalcuateScore score)
    {
        int shown = 0;
        Tween? punch = null;
        for (EarnGoldText.Text = "0"; ; await Wait.NextFrame(Destroyed))
        {
            int found = Math.Clamp(score.FoundGold, 0, MaxGold);
            if (found == shown)
                continue;
            shown = found;
            EarnGoldText.Text = NumberTexts.Grouped[found];
            float share = (float)found / MaxGold;
            punch?.Complete(); // ends the last shake, or the counter would keep its size of that moment
            punch = EarnGoldText.Transform.Punch(Vector3.Mix(PunchScaleMin, PunchScaleMax, share),
                float.Lerp(PunchDuration.X, PunchDuration.Y, share));
        }
    }
}
