using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.BattleView;

/// <summary>The battle as a module: finds out which one is wanted, and from what it is built.</summary>
public sealed class ZGameModule : Module
{
    private ZWorldBehaviour m_WorldBehaviour = null!;
    private ZWorldConfig m_Config;

    public override Task OnLoad => Load();

    public override Task OnUnload
    {
        get
        {
            ZGlobalBehaviour.Reset();
            GameData.RemoveData(ZDefine.KEY_GUIDE_BATTLE_FREE_CONTINUE);
            return Task.CompletedTask;
        }
    }

    public override void OnLoaded()
    {
        m_WorldBehaviour.EnvironmentDeployer.Locate2D(Object);
        m_WorldBehaviour.Create(m_Config);
    }

    /// <summary>The design data's own team, whatever the player owns.</summary>
    public static ZWorldConfig GetWorldConfig(long stageId) => ZWorldConfig.FromDesign(ZentorDocument.Instance!.BattleConfigs, stageId);

    /// <summary>One aircraft and nothing that a new player couldn't explain.</summary>
    public static ZWorldConfig GetTrainingConfig(long stageId)
    {
        Design.BattleConfig battle = ZentorDocument.Instance!.BattleConfigs.Clone();
        battle.Wingmans.Clear();
        battle.Leader = battle.TrainingLeader;
        battle.Leader.WingManID = 0;
        battle.PlayerCustomShootingTechniqueLv = battle.PlayerCustomCriticalProbLv = battle.PlayerCustomCriticalMultiplierLv = 0;
        ZWorldConfig config = ZWorldConfig.FromDesign(battle, stageId);
        config.LeaderSpecialEquipment = 0;
        config.LeaderSpecialEquipmentSkill = default;
        config.LeaderSpecialEquipmentYell = "";
        return config;
    }

    private async Task Load()
    {
        long stageId = GameData.GetData(ZDefine.KEY_GAME_STAGE_ID, 0L);
        m_Config = stageId == ZentorDocument.Instance!.BattleConfigs.TrainingStage ? GetTrainingConfig(stageId) : GetWorldConfig(stageId);
        if (stageId == ZentorDocument.Instance.BattleConfigs.TrainingStage)
            GameData.SetData(ZDefine.KEY_GUIDE_BATTLE_FREE_CONTINUE, 1); // nobody pays to learn
        m_Config.FreeContinue = GameData.GetData(ZDefine.KEY_GUIDE_BATTLE_FREE_CONTINUE, 0) > 0;
        m_WorldBehaviour = Scenes.FindComponent<ZWorldBehaviour>() ?? throw new InvalidOperationException("the battle's scene isn't loaded");
        await m_WorldBehaviour.PreloadAsync(m_Config, 0);
    }
}
