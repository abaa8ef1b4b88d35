/*
 * Builds the battle's world in one of three forms and connects it to the scene. Create and
 * CreateAsMiniGame go from Preparing through NewWorld and CreateEntry to Ready, and the scheduled
 * StartGame event then marks the beginning of the battle; of the two, just Create prepares a race
 * and fills the display. The viewer needs NewWorld alone and is Playing at once, without a team's
 * entry. World must be assigned before the display is filled, since ApplyBattleUI and UpdateTeamUI
 * read it from the property.
 */
using Zentor.Battle;
using Zentor.Core;

namespace Zentor.Game.BattleView;

// The three kinds of world: a stage, the mini game, and the viewer of the hangar.
public sealed partial class ZWorldBehaviour
{
    private static readonly Fixed _joinDelay = Fixed.Half;

    public void Create(ZWorldConfig cfg)
    {
        State = ZWorldBehaviourState.Preparing;
        ZWorld world = World = NewWorld(cfg, viewer: false);
        if (world.Stage!.PVP)
            PrepareRace(world);
        CreateEntry(world);
        ApplyBattleUI();
        // Comes after CreateEntry, because it returns without assigning a bar while the team has
        // no members.
        UpdateTeamUI();
        Ready(world);
    }

    /// <summary>Creates the mini game: a battle without display and without an end.</summary>
    public void CreateAsMiniGame(ZWorldConfig cfg)
    {
        State = ZWorldBehaviourState.Preparing;
        ZWorld world = World = NewWorld(cfg, viewer: false);
        // With this flag UpdateCompletion brings a fallen team back and returns before it looks at
        // the stage's state.
        world.Flags = world.Flags.Set(ZWorldFlags.MiniGame);
        CreateEntry(world);
        Ready(world);
    }

    /// <summary>Creates the viewer, which only shows aircraft.</summary>
    public void CreateAsViewer(ZWorldConfig cfg)
    {
        State = ZWorldBehaviourState.Playing;
        World = NewWorld(cfg, viewer: true);
    }

    public void ApplyBattleUI()
    {
        BattleUIBehaviour?.Apply(World!.Config);
        BattleUIBehaviour?.ApplyReplay(World!);
    }

    private ZWorld NewWorld(ZWorldConfig cfg, bool viewer)
    {
        // A Seed that is set goes before the stored one, for which the tick count is the default.
        var creation = new ZWorldCreation
        {
            RandomSeed = Seed ?? GameData.GetData(SeedKey, Environment.TickCount),
            Behaviour = this,
            Configuration = cfg,
        };
        ZWorld world = viewer ? ZWorld.CreateAsViewer(creation) : ZWorld.Create(creation);
        if (!viewer)
            world.Observer = Flight;
        GameTimer.MoveRateProvider = new ZWorldMoveRateProvider(world.Mileage);
        return world;
    }

    /// <summary>Lets the team fly in. The battle begins when all have arrived.</summary>
    private void CreateEntry(ZWorld world)
    {
        TileMapManager.Assign(this, world);
        world.CreateTeam(world.Config.StartPosition, world.Config.Team, _joinDelay, out Fixed allJoined);
        if (MoveBehaviour != null)
        {
            MoveBehaviour.FixedPosition = world.Config.StartPosition;
            MoveBehaviour.Controller = world.UserControl;
        }

        world.Scheduler.Add(new ZTaskEvent { AtTime = allJoined, Event = ZWorldEvents.StartGame });
    }

    private void Ready(ZWorld world)
    {
        world.ResetCalculateScore();
        MoveBehaviour?.ApplyMoveSettings(world);
        CameraBehaviour.Evaluate(false, PlayerNormalizedPosition);
        world.TileMap!.OnTileActivate(world);
    }
}
