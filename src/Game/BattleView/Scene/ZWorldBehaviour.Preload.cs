using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// Loads everything that the battle can show before it begins.
public sealed partial class ZWorldBehaviour
{
    private const string DefaultEnvironment = "default";

    /// <summary>Frames of the rehearsal that run in one picture: some milliseconds.</summary>
    private const int FramesAtOnce = 128;

    /// <summary>Number of quads for light, shots and smoke in a busy battle.</summary>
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
        if (!flags.Any(ZWorldFlags.MiniGame)) // the mini game has no victory
            await Assets.PreloadQTEAsync(VictoryCinema);
        foreach (AircraftInfo wingman in cfg.Team.Wingmans)
            await Assets.PreloadAsync(wingman);
        for (int i = 0; i < cfg.Team.Supports.Length; i++)
        {
            AircraftInfo support = cfg.Team.Supports[i];
            await Assets.PreloadAsync(support);
            // A support's place in the team chooses the skill with which it is called in.
            if (support.Aircraft.SupportID != 0
                && document.TeamSupports.TryGetValue(support.Aircraft.SupportID, out Design.TeamSupport? row)
                && i < row.IndexedSkills.Count)
            {
                await PreloadSkillAsync((int)row.IndexedSkills[i].S);
            }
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

        // Fills the pools for the busiest moment.
        GotDamagePool?.Fill();
        GotDamageCritPool?.Fill();
        ReserveHUD();
        MainCamera.MakeRoom(MostGlows);
        await rehearsed;
        await painted;
        GC.Collect(); // collects the garbage of loading now, not during the battle
    }

    /// <summary>
    /// Runs the battle once without a picture, beside the loading, so that its code is compiled before it begins. A failure is only logged.
    /// </summary>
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
