using Zentor.Battle;
using Zentor.Core;

namespace Zentor.Game.BattleView;

/// <summary>Beginning, pause and freeze.</summary>
public sealed partial class ZWorldBehaviour
{
    public void OnEvent(ZWorldEvents e)
    {
        if (e != ZWorldEvents.StartGame || State != ZWorldBehaviourState.Preparing)
            return;
        Log.Warning("[ZWorldBehaviour] StartGame");
        MoveBehaviour?.TakeHeld();
        State = ZWorldBehaviourState.ReadyToStart;
        if (MenuBehaviour == null || World!.Stage!.PVP || MoveBehaviour is { HaveControl: true })
            StartPlayGame();
        else
            MenuBehaviour.Show(true);
    }

    public void StartPlayGame()
    {
        State = ZWorldBehaviourState.Playing;
        if (MoveBehaviour != null)
            MoveBehaviour.EnableMove = true;
        BattleUIBehaviour?.StartGame();
        World!.PlayStage();
    }

    /// <summary>The player has touched the screen.</summary>
    public void Play()
    {
        if (State == ZWorldBehaviourState.ReadyToStart)
            StartPlayGame();
        if (State == ZWorldBehaviourState.Playing)
            MenuBehaviour?.Hide();
    }

    /// <summary>After the menu's delay.</summary>
    public void Pause() => ShowPauseMenu(false);

    public void PauseImmediate() => ShowPauseMenu(true);

    /// <param name="slowDownGameTime">Whether effects slow down, too.</param>
    public void Freeze(bool slowDownGameTime)
    {
        GameTimer.Pause();
        if (slowDownGameTime)
            ZGlobalBehaviour.TweenTimeScale(0.05f, 0.5f);
    }

    public void Unfreeze()
    {
        GameTimer.Resume();
        ZGlobalBehaviour.DirectTimeScale(1);
    }

    private void OnFocusChanged(bool focused)
    {
        if (!focused)
            PauseImmediate();
    }

    private void ShowPauseMenu(bool immediately)
    {
        // Not in the moment between the last hit and what comes after it.
        if (State == ZWorldBehaviourState.Playing && World is { Stage.PVP: false } world && !world.Flags.Any(ZWorldFlags.Reacting))
            MenuBehaviour?.Show(immediately);
    }
}
