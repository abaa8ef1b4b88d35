using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// The end of a battle, and the new start after a continue.
public sealed partial class ZWorldBehaviour
{
    private const float SlowMotion = 0.2f;
    private const float SlowSeconds = 0.9f;

    /// <summary>
    /// True when the battle is won. The team's guns go on in the battle's rules, but nobody wants to see them fire at an empty sky.
    /// </summary>
    private bool _isWon;

    /// <summary>
    /// Destroys the battle's scene, wherever it hangs. The battle's module leaves that to others, because the scene stays visible behind
    /// the result.
    /// </summary>
    public static void Purge()
    {
        if (Scenes.FindComponent<ZWorldBehaviour>() is { } scene)
        {
            scene.MoveBehaviour.OrNone()?.DestroyComponent();
            (scene.Object.Parent ?? scene.Object).Destroy();
        }

        ZGlobalBehaviour.DirectTimeScale(1);
    }

    /// <summary>Continues the battle with the whole team restored.</summary>
    public void Continue()
    {
        Unfreeze();
        MoveBehaviour?.TakeHeld(); // the next press may have come before the server's answer
        if (MoveBehaviour is not { HaveControl: true })
            MenuBehaviour?.Show(false);
        ZWorld world = World!;
        if (MoveBehaviour != null && !world.Stage!.PVP)
            MoveBehaviour.EnablePause = true;
        if (!world.Flags.TryReset(ZWorldFlags.Reacting))
            return;
        if (!world.Config.FreeContinue)
            world.Stage!.ContinueCount++;
        world.ContinueTeam(world.Config.StartPosition);
        UpdateTeamUI();
    }

    /// <summary>Plays the winner's last manoeuvre, without its bar and without steering, and waits for its end.</summary>
    public async Task ShowVictoryAndWait()
    {
        if (MainEntity is not { } aircraft)
            return;
        aircraft.Phases = aircraft.Phases.Set(ZEntityPhases.Inactive);
        if (aircraft.Behaviour is not ZEntityBehaviour { IsAlive: true } visual)
            return;
        if (visual.HUD.Exists())
            ReturnHUD(visual.HUD);
        visual.HUD = null;
        if (MoveBehaviour != null)
            MoveBehaviour.EnableMove = false;
        Fixed length = visual.CalculateEventLength(ZEntityEventKind.Victory);
        foreach (BuffBehaviour buff in visual.Buffs)
            buff.Object.SetActive(false); // rings and lights stay behind
        visual.OnEvent(this, ZEntityEventKind.Victory);
        await Wait.RealSeconds(length, Destroyed);
    }

    /// <summary>Writes score and counters for the result's windows and requests.</summary>
    public void UploadResult() => World!.CalcuateScore!.UploadExtraHeader();

    /// <summary>Ends the battle when it is decided. Called once for each picture in which the battle has moved on.</summary>
    private void UpdateCompletion(ZWorld world)
    {
        if (world.Flags.Any(ZWorldFlags.MiniGame) && world.Flags.Any(ZWorldFlags.TeamDefeated))
            world.ContinueTeam(world.Config.StartPosition); // the mini game has no end: a fallen team comes back at once
        if (BattleUIBehaviour is not { } display || world.Flags.Any(ZWorldFlags.MiniGame | ZWorldFlags.Reacting))
            return;
        ZStage stage = world.Stage!;
        ZStageState state = stage.GetState(world);
        bool defeated = state == ZStageState.Playing && world.Flags.Any(ZWorldFlags.TeamDefeated);
        if (state == ZStageState.Playing && !defeated)
            return;

        world.Flags = world.Flags.Set(ZWorldFlags.Reacting);
        _isWon = state == ZStageState.Completed;
        MenuBehaviour?.Hide();
        if (MoveBehaviour != null)
            MoveBehaviour.EnablePause = false;
        if (state != ZStageState.TimesUp) // then nobody fell
            display.AssignDisposed(state == ZStageState.Completed ? ZBattleHPLinkType.Boss : ZBattleHPLinkType.Player);

        if (defeated && (world.Config.FreeContinue || stage.IsAvailableToContinue()))
        {
            ShowContinueDelayed(display);
        }
        else
        {
            if (state == ZStageState.Completed && world.Flags.Any(ZWorldFlags.BossDefeated))
                HoldBreath();
            else if (state == ZStageState.Completed)
                display.ShowAreaCleared(); // without a boss's explosion, a banner shows that the battle is over
            if (state == ZStageState.Completed || defeated && stage.MileageMode == ZMileageMode.Unlimited)
                display.ShowVictory();
            else
                display.ShowDefeat();
            if (stage.PVP)
                SaveReplay(world, defeated ? ZReplay.ValueKeys.Dead : ZReplay.ValueKeys.Complete);
        }

        if (state == ZStageState.Completed)
            world.CalcuateScore!.Result(world, true);
        else
            world.CalcuateScore!.Result(world, Fixed64.Zero, false);
    }

    /// <summary>Slow motion after the last hit, for the battle too.</summary>
    private void HoldBreath()
    {
        _holdsBreath = true;
        ZGlobalBehaviour.DirectTimeScale(SlowMotion);
        ZGlobalBehaviour.TweenTimeScale(1, SlowSeconds)?.Unscaled().Ease(Ease.InCubic);
    }

    private void ShowContinueDelayed(ZBattleUIBehaviour display) => Tween.After(1, () =>
    {
        if (World!.Stage!.GetState(World) == ZStageState.TimesUp)
        {
            display.ShowDefeat(); // a continue would end at once
            return;
        }

        Freeze(true);
        display.ShowContinue();
    }, this);

    /// <param name="end">Value key for the end: arrived or shot down.</param>
    private static void SaveReplay(ZWorld world, int end)
    {
        ZReplayRecorder recorder = world.Recorder!;
        recorder.SetValue(ZReplay.ValueKeys.Phase, end);
        recorder.SetValue(end, world.Timer.CurLogicalFrame);
        recorder.RecordLastFrameImmediate();
        GameData.SetData(ZDefine.KEY_GAME_STAGE_REPLAY, recorder.Replay.ToBase64String());
        GameData.SetData(StandingsKey, StandingsOf(world));
    }
}
