/*
 * Turns a design row into one of four actions and gives it the scroll position at which it starts.
 * ZTileMapController.UpdateExtends goes through the tile's actions by index, so one with a smaller
 * Position behind a larger one waits for it.
 */
namespace Zentor.Battle;

/// <summary>An action that starts when the map has scrolled a given distance.</summary>
public abstract class ZTileMapAction : SharedObject<ZTileMapAction>
{
    public Fixed Position;

    public static ZTileMapAction FromDesign(Design.MapAction dAction)
    {
        ZTileMapAction action = dAction.ActionCase switch
        {
            Design.MapAction.ActionOneofCase.Rate => ZTileMapActionRate.Create(dAction.Rate),
            Design.MapAction.ActionOneofCase.RateToPosition => ZTileMapActionRateToPosition.Create(dAction.RateToPosition),
            Design.MapAction.ActionOneofCase.Resume => new ZTileMapActionRateResume(),
            Design.MapAction.ActionOneofCase.TriggerSkill => ZTileMapActionTriggerSkill.Create((int)dAction.TriggerSkill),
            _ => throw new InvalidOperationException($"Unknown ZTileMapAction {dAction.ActionCase}"),
        };
        // Set here for every case, since the Create methods leave it at its default.
        action.Position = dAction.Position;
        return action;
    }

    public abstract void Execute(ZWorld world);
}
