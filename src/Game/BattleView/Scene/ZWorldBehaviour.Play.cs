using System.Numerics;
using Zentor.Battle;
using Zentor.Core;

namespace Zentor.Game.BattleView;

// Start, pause and freeze.
public sealed partial class ZWorldBehaviour
{
    public void OnEvent(ZWorldEvents e)
    {
        if (e == ZWorldEvents.SupportsCalled)
            Supports.Fly(this, ((Vector2)World!.UserControl.MoveTo).X);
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

    /// <summary>Starts the battle or ends the pause, at the player's touch.</summary>
    public void Play()
    {
        if (State == ZWorldBehaviourState.ReadyToStart)
            StartPlayGame();
        if (State == ZWorldBehaviourState.Playing)
            MenuBehaviour?.Hide();
    }

    /// <summary>Opens the pause menu after its delay.</summary>
    public void Pause() => ShowPauseMenu(false);

    public void PauseImmediate() => ShowPauseMenu(true);

    /// <param name="slowDownGameTime">Whether everything else on game time slows down, too.</param>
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
        // No pause between the last hit and the result.
        if (State == ZWorldBehaviourState.Playing && World is { Stage.PVP: false } world && !world.Flags.Any(ZWorldFlags.Reacting))
            MenuBehaviour?.Show(immediately);
    }
}
