using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Game.BattleView;

// Films and dialogues that interrupt the battle.
public sealed partial class ZWorldBehaviour
{
    private const string VictoryCinema = "Victory";

    void IWorldBehaviour.StartQTE(Design.QTEType data, IEntityBehaviour? receiver, IEntityBehaviour? caster) =>
        StartQTE(data, receiver as ZEntityBehaviour, caster as ZEntityBehaviour).Forget();

    void IWorldBehaviour.StartDialogue(string assetName)
    {
        if (!Assets.GuideAssets.TryGetValue(assetName, out GuideUnit? unit))
            throw new ArgumentException($"cannot resolve Guide asset '{assetName}'");
        if (!Flight.Steers && GuideManager.HasInstance()) // a replay or the autopilot needs no guide
            ActionManager.TryStartAction(new ZDialogueActionProvider(unit, this));
    }

    /// <summary>Plays the winner's flight home. The battle stays frozen afterwards.</summary>
    /// <returns>False when there is no film, or nobody to fly home.</returns>
    public async Task<bool> ShowVictoryCinema()
    {
        if (!Assets.QTEAssets.TryGetValue(VictoryCinema, out QTECinema? cinema) || BattleUIBehaviour is not { } display
            || MainEntity?.Behaviour is not ZEntityBehaviour { IsAlive: true, VisualNode: { } aircraft })
        {
            return false;
        }

        Freeze(false);
        try
        {
            await cinema.PlayWithoutAction(
                new QTECinemaContext(MainCamera, display.m_QTERoot, new QTELink(aircraft, QTELinkType.Player)), Destroyed);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, "the film of the way home"); // the result follows also without the film
        }

        return true;
    }

    /// <summary>Lets the player steer on after an interruption, or opens the pause menu if the mouse button isn't held any more.</summary>
    internal void GiveBackControls()
    {
        MoveBehaviour?.TakeHeld(); // whoever answers with a click may already hold the button for the way on
        if (!Flight.Steers && MoveBehaviour is { HaveControl: false, EnablePause: true })
            PauseImmediate();
        else
            MenuBehaviour?.Touch();
    }

    /// <summary>
    /// Freezes the battle, asks the player for a tap, and gives the answer to the battle, which uses it in its next frame.
    /// </summary>
    private async Task StartQTE(Design.QTEType data, ZEntityBehaviour? receiver, ZEntityBehaviour? caster)
    {
        if (IsFreezed || BattleUIBehaviour is not { } display)
            return;
        Freeze(false);
        ZGlobalBehaviour.Reset();
        display.ShowUI(false);
        try
        {
            World!.Answer = await ActionManager.StartQTE(data, receiver, caster, display.m_QTERoot, Flight.NextAnswer);
        }
        finally
        {
            if (Object.Exists())
            {
                display.ShowUI(true);
                Unfreeze();
                GiveBackControls();
            }
        }
    }
}
