using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Notices that the battle is decided, and goes on after a continue.</summary>
public sealed partial class ZWorldBehaviour
{
    private const float SlowMotion = 0.2f;
    private const float SlowSeconds = 0.9f;

    /// <summary>
    /// Takes the battle off the screen, wherever it is. Its picture stays behind the result for a while, so nobody else does.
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

    /// <summary>The player goes on with a fresh team.</summary>
    public void Continue()
    {
        Unfreeze();
        MenuBehaviour?.ShowStart();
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

    /// <summary>The winner's farewell: its bar goes, it no longer follows the finger, and it flies its last figure.</summary>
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
            buff.Object.SetActive(false); // its rings don't fly along
        visual.OnEvent(this, ZEntityEventKind.Victory);
        await Wait.RealSeconds(length, Destroyed);
    }

    /// <summary>Leaves the counters for the windows and requests that follow.</summary>
    public void UploadResult() => World!.CalcuateScore!.UploadExtraHeader();

    /// <summary>Once for each picture in which the battle has moved on.</summary>
    private void UpdateCompletion(ZWorld world)
    {
        if (world.Flags.Any(ZWorldFlags.MiniGame) && world.Flags.Any(ZWorldFlags.TeamDefeated))
            world.ContinueTeam(world.Config.StartPosition); // it has no end, and nobody should only look on
        if (BattleUIBehaviour is not { } display || world.Flags.Any(ZWorldFlags.MiniGame | ZWorldFlags.Reacting))
            return;
        ZStage stage = world.Stage!;
        ZStageState state = stage.GetState(world);
        bool defeated = state == ZStageState.Playing && world.Flags.Any(ZWorldFlags.TeamDefeated);
        if (state == ZStageState.Playing && !defeated)
            return;

        world.Flags = world.Flags.Set(ZWorldFlags.Reacting);
        MenuBehaviour?.Hide();
        if (MoveBehaviour != null)
            MoveBehaviour.EnablePause = false;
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
                display.ShowAreaCleared(); // no blast says that it's over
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

    /// <summary>The blow that decides it all: for a moment everything hangs in the air, the battle too.</summary>
    private void HoldBreath()
    {
        _holdsBreath = true;
        ZGlobalBehaviour.DirectTimeScale(SlowMotion);
        ZGlobalBehaviour.TweenTimeScale(1, SlowSeconds)?.Unscaled().Ease(Ease.InCubic);
    }

    private void ShowContinueDelayed(ZBattleUIBehaviour display) => Tween.After(1, () =>
    {
        Freeze(true);
        display.ShowContinue();
    }, this);

    /// <param name="end">How the race ended for the player.</param>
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
