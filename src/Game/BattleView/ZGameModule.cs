/*
 * Prepares a battle in two steps. Load chooses the configuration, finds the world in the scene and
 * preloads it; OnLoaded then creates the world from that same configuration, so it must run after
 * Load has finished. Unloading clears the state that would outlast the battle.
 */
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Tutorial;

namespace Zentor.Game.BattleView;

/// <summary>The battle's module. It reads from the game data which stage to fly, and creates the battle's configuration.</summary>
public sealed partial class ZGameModule : Module
{
    private ZWorldBehaviour m_WorldBehaviour = null!;
    private ZWorldConfig m_Config;

    public override Task OnLoad => Load();

    public override Task OnUnload
    {
        get
        {
            GuideManager.Instance?.StopAll();
            ZGlobalBehaviour.Reset();
            // Otherwise the free continues of a training flight would carry over to the next
            // battle.
            GameData.RemoveData(ZDefine.KEY_GUIDE_BATTLE_FREE_CONTINUE);
            return Task.CompletedTask;
        }
    }

    public override void OnLoaded()
    {
        m_WorldBehaviour.EnvironmentDeployer.Locate2D(Object);
        m_WorldBehaviour.Create(m_Config);
    }

    private async Task Load()
    {
        long stageId = GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L);
        long tryoutId = GameData.GetData(ZDefine.KEY_GAME_STAGE_TRYOUT_ID, 0L);
        bool training = stageId == Sheets.BattleConfigs.TrainingStage;
        // The training stage wins over a try-out id; an id below 1 means the player's own fleet.
        m_Config = training ? GetTrainingConfig(stageId)
            : tryoutId < 1 ? GetWorldConfig(true, stageId)
            : GetTryoutConfig(tryoutId, true, true);
        if (training)
            GameData.SetData(ZDefine.KEY_GUIDE_BATTLE_FREE_CONTINUE, 1); // continues are free in the training flight
        // Read after the training flight has set it.
        m_Config.FreeContinue = GameData.GetData(ZDefine.KEY_GUIDE_BATTLE_FREE_CONTINUE, 0) > 0;
        m_WorldBehaviour = Scenes.FindComponent<ZWorldBehaviour>()
            ?? throw new InvalidOperationException("the battle's scene isn't loaded");
        await m_WorldBehaviour.PreloadAsync(m_Config, 0);
    }
}
