using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Game.BattleView;

/// <summary>What the battle interrupts itself for.</summary>
public sealed partial class ZWorldBehaviour
{
    private const string VictoryCinema = "Victory";

    void IWorldBehaviour.StartQTE(Design.QTEType data, IEntityBehaviour? receiver, IEntityBehaviour? caster) =>
        StartQTE(data, receiver as ZEntityBehaviour, caster as ZEntityBehaviour).Forget();

    void IWorldBehaviour.StartDialogue(string assetName)
    {
        if (!Assets.GuideAssets.TryGetValue(assetName, out GuideUnit? unit))
            throw new ArgumentException($"cannot resolve Guide asset '{assetName}'");
        if (!Flight.Steers && GuideManager.HasInstance()) // whoever looks on has nothing to learn
            ActionManager.TryStartAction(new ZDialogueActionProvider(unit, this));
    }

    /// <summary>The winner on its way home. The battle stands still from here on.</summary>
    public async Task ShowVictoryCinema()
    {
        if (!Assets.QTEAssets.TryGetValue(VictoryCinema, out QTECinema? cinema) || BattleUIBehaviour is not { } display
            || MainEntity?.Behaviour is not ZEntityBehaviour { IsAlive: true, VisualNode: { } aircraft })
            return;
        Freeze(false);
        try
        {
            await cinema.PlayWithoutAction(new QTECinemaContext(MainCamera, display.m_QTERoot, new QTELink(aircraft, QTELinkType.Player)), Destroyed);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, "the film of the way home"); // the player has won all the same
        }
    }

    /// <summary>Who let go of them meanwhile comes back to a pause.</summary>
    internal void GiveBackControls()
    {
        if (!Flight.Steers && MoveBehaviour is { HaveControl: false, EnablePause: true })
            PauseImmediate();
        else
            MenuBehaviour?.Touch();
    }

    /// <summary>The battle holds its breath for the player's answer, and hears it in its next frame.</summary>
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
