using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Everything that a battle can show is loaded before it begins.</summary>
public sealed partial class ZWorldBehaviour
{
    private const string DefaultEnvironment = "default";

    /// <summary>Of a rehearsal, in one picture: some milliseconds.</summary>
    private const int FramesAtOnce = 128;

    /// <summary>Quads of light, shots and smoke in a busy battle.</summary>
    private const int MostGlows = 8192;

    /// <param name="flags">Bits of <see cref="ZWorldFlags"/>: what kind of battle it will be.</param>
    public async Task PreloadAsync(ZWorldConfig cfg, Int32Flags flags)
    {
        Design.AllDataSheet document = ZentorDocument.Instance!;
        if (!document.Stages.TryGetValue(cfg.StageID, out Design.Stage? stage))
            throw new ArgumentException($"missing Stage reference #{cfg.StageID}");

        Task rehearsed = Rehearse(cfg), painted = GameTools.PreparePictures(EnvironmentDeployer.Root2D, includeInactive: true, Destroyed);
        if (!document.TileMapEnvs.TryGetValue(stage.DefaultMap, out Design.MapEnv? environment))
            environment = document.TileMapEnvs[DefaultEnvironment];
        await EnvironmentDeployer.AssignAsync(this, $"zentor/map/{environment.Asset}");

        await Assets.PreloadAsync(stage);
        await Assets.PreloadAsync(cfg.Team.Leader);
        if (!flags.Any(ZWorldFlags.MiniGame)) // it has no end to celebrate
            await Assets.PreloadQTEAsync(VictoryCinema);
        foreach (AircraftInfo wingman in cfg.Team.Wingmans)
            await Assets.PreloadAsync(wingman);
        for (int i = 0; i < cfg.Team.Supports.Length; i++)
        {
            AircraftInfo support = cfg.Team.Supports[i];
            await Assets.PreloadAsync(support);
            // A support's place in the team chooses the skill with which it is called in.
            if (support.Aircraft.SupportID != 0
                && document.TeamSupports.TryGetValue(support.Aircraft.SupportID, out Design.TeamSupport? row) && i < row.IndexedSkills.Count)
                await PreloadSkillAsync((int)row.IndexedSkills[i].S);
        }

        foreach (ZFormationSlot slot in cfg.DefaultFormation.Slots)
            await PreloadSkillAsync(slot.DispersionSkill);
        await PreloadSkillAsync(cfg.LeaderSpecialEquipmentSkill.ID);
        await PreloadSkillAsync(cfg.DispersionSkill);
        foreach (long skill in cfg.TeamCtrl.ActiveTriggerSkills)
            await PreloadSkillAsync((int)skill);
        foreach (long skill in cfg.TeamCtrl.InactiveTriggerSkills)
            await PreloadSkillAsync((int)skill);
        if (BattleUIBehaviour != null)
            await BattleUIBehaviour.PreloadAsync(cfg);

        // Whatever a busy moment needs is there before it comes.
        GotDamagePool?.Fill();
        GotDamageCritPool?.Fill();
        ReserveHUD();
        MainCamera.MakeRoom(MostGlows);
        await rehearsed;
        await painted;
        GC.Collect(); // what loading left behind would be looked through in the middle of the fight
    }

    /// <summary>Beside the loading, a little in each picture. A battle that can't be rehearsed may still be fought.</summary>
    private async Task Rehearse(ZWorldConfig cfg)
    {
        try
        {
            using var rehearsal = new Rehearsal(cfg);
            for (int frame = 0; rehearsal.Step(); frame++)
                if (frame % FramesAtOnce == 0)
                    await Wait.NextFrame(Destroyed);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, "the battle's rehearsal");
        }
    }

    public Task PreloadSkillAsync(int skillId)
    {
        if (skillId < 1)
            return Task.CompletedTask;
        return ZentorDocument.Instance!.Skills.TryGetValue(skillId, out Design.Skill? skill)
            ? Assets.PreloadAsync(skill)
            : throw new ArgumentException($"missing Skill reference #{skillId}");
    }
}
