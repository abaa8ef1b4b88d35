using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Tutorial;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Driving;

/// <summary>
/// Steers the battle on the screen. It counts frames from the battle's creation, so that the input is the same however long the
/// servers and loading took.
/// </summary>
internal sealed class BattleDriver
{
    private const int PicturesPerSecond = 60;
    private const int LongestBattle = 15 * 60 * PicturesPerSecond;

    /// <summary>Frames until a boss has finished its entrance and begun to shoot.</summary>
    private const int BossEntrance = 5 * PicturesPerSecond;

    private ZWorld? _world;
    private int _frame;
    private int _bossSeen;

    public ZWorldBehaviour? Battle { get; private set; }

    /// <summary>A finger lies on the screen.</summary>
    public bool IsDown { get; private set; }

    /// <summary>Steers from now on.</summary>
    public IHand Hand { get; set; } = new PilotHand();

    /// <summary>Where the autopilot's flight is kept, when it wins.</summary>
    public string? Record { get; set; }

    /// <summary>After each picture.</summary>
    public void Follow()
    {
        if (!Battle.Exists())
            Battle = ModuleManager.Module is ZGameModule ? Scenes.FindComponent<ZWorldBehaviour>() : null;
        if (Battle is { World: not null } battle && battle.World == _world && IsGuided(battle))
            return; // the battle pauses while the tutorial shows a text
        _frame++;
        if (Battle?.World == _world)
            return;
        _world = Battle?.World;
        _frame = _bossSeen = 0;
    }

    public void Heed(InputEvent what)
    {
        if (what.Pointer == 0 && what.Kind is InputKind.PointerDown or InputKind.PointerUp)
            IsDown = what.Kind == InputKind.PointerDown;
    }

    /// <summary>Flies on, until some second of the battle, until it has a "boss", or to its end.</summary>
    public void Fly(string until, Action<InputEvent> post, Action play)
    {
        double second = 0;
        if (until is not ("" or "boss" or "password")
            && !double.TryParse(until, System.Globalization.CultureInfo.InvariantCulture, out second))
        {
            throw new CommandException("fly, fly SECOND, fly boss or fly password");
        }

        while (Battle is { World: { } world, Flight: var flight })
        {
            if (flight.Outcome != BattleOutcome.Playing)
            {
                End(world, flight, post);
                if (until.Length > 0)
                    throw new CommandException($"the battle was over before: {flight.Outcome}");
                return;
            }

            if (until == "boss" ? HasBoss(world)
                : until == "password" ? QTEAction.Current != null
                : until.Length > 0 && _frame >= second * PicturesPerSecond)
            {
                return;
            }

            if (_frame > LongestBattle)
                throw new CommandException("the battle doesn't end");
            Steer(post);
            play();
        }

        throw new CommandException("the battle was left");
    }

    /// <summary>Posts the hand's input for this frame, if a battle runs and no text of the tutorial pauses it.</summary>
    public void Steer(Action<InputEvent> post)
    {
        if (Battle is { World: not null, Flight.Outcome: BattleOutcome.Playing } battle && !IsGuided(battle))
            foreach (InputEvent what in Hand.Move(battle, _frame, IsDown))
                post(what);
    }

    private static bool IsGuided(ZWorldBehaviour battle) =>
        UIChat.HasInstance() && UIChat.Instance!.Object.ActiveSelf
        || battle.ActionManager.ActionOccupiedProvider is ZDialogueActionProvider { ActionOccupied: true };

    private bool HasBoss(ZWorld world)
    {
        if (_bossSeen == 0 && world.Entities.Exists(entity => entity.Tags.Any(ZTags.BOSS)))
            _bossSeen = _frame;
        return _bossSeen > 0 && _frame >= _bossSeen + BossEntrance;
    }

    private void End(ZWorld world, BattleLog flight, Action<InputEvent> post)
    {
        if (IsDown)
            post(new InputEvent(InputKind.PointerUp, 0, Pointers.Position));
        BattleReport.Print(world, flight.Outcome, flight.Hash);
        if (Record == null || Hand is not PilotHand pilot)
            return;
        if (flight.Outcome != BattleOutcome.Completed)
            throw new CommandException($"the flight isn't worth keeping: {flight.Outcome}; try another seed");
        RecordedHand.Write(Record, pilot.Moves);
    }
}
