using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;
using Zentor.Game.BattleView;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Driving;

/// <summary>Takes the aircraft where the autopilot wants it, with a finger's movements.</summary>
/// <param name="knowsPasswords">Whether the seal is met when a battle asks for one; otherwise it passes by.</param>
internal sealed class PilotHand(bool knowsPasswords = true) : IHand
{
    private const int FramesPerMove = 6;

    private readonly Autopilot _pilot = new();
    private Vector2 _place;
    private int _seen = -1;

    /// <summary>All that the hand has done.</summary>
    public List<(int Frame, Vector2 Place)> Moves { get; } = [];

    public IEnumerable<InputEvent> Move(ZWorldBehaviour battle, int frame, bool isDown)
    {
        if (knowsPasswords && QTEAction.Current is QTEScopedAction { IsScoped: true, Completed: false })
        {
            yield return new InputEvent(InputKind.KeyDown, Key: Key.Space);
            yield return new InputEvent(InputKind.KeyUp, Key: Key.Space);
            yield break;
        }

        if (battle is not { MainEntity: { Transform: { } aircraft } entity, World: { } world, MoveBehaviour: { Controller: { } control } }
            || battle.State == ZWorldBehaviourState.Preparing)
        {
            yield break;
        }

        if (!isDown)
        {
            yield return Touch(InputKind.PointerDown, frame, OnScreen(battle, aircraft.worldPosition));
            yield break;
        }

        if (battle.State != ZWorldBehaviourState.Playing || world.Timer.CurLogicalFrame == _seen)
            yield break;
        _seen = world.Timer.CurLogicalFrame;
        FVector2 goal = _pilot.Steer(world, entity);
        if (frame % FramesPerMove > 1)
            yield break;
        Vector2 way = OnScreen(battle, goal) - OnScreen(battle, control.MoveTo);
        Vector2 place = Vector2.Clamp(_place + way, new Vector2(1), Screen.Size - new Vector2(1));
        if (Vector2.Distance(place, _place) >= 2)
            yield return Touch(InputKind.PointerMove, frame, place);
    }

    private static Vector2 OnScreen(ZWorldBehaviour battle, FVector2 place) =>
        battle.MainCamera.ToScreen(battle.MoveBehaviour!.WorldPlane.Transform.ToWorld(new Vector3(place.x, 0, place.y)));

    /// <summary>In whole units, as they are written down.</summary>
    private InputEvent Touch(InputKind kind, int frame, Vector2 place)
    {
        _place = new Vector2(MathF.Round(place.X), MathF.Round(place.Y));
        Moves.Add((frame, _place));
        return new InputEvent(kind, 0, _place);
    }
}
