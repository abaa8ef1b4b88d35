using Zentor.Battle;

namespace Zentor.Game.Tests.BattleView;

/// <summary>The battle asks for a tap at the right time, and stands still until it has its answer.</summary>
public sealed class QuestionTests
{
    [Theory]
    [InlineData(InputKind.KeyDown, 2.85, true, 251)] // the seal is in the ring
    [InlineData(InputKind.PointerDown, 2.85, true, 251)]
    [InlineData(InputKind.PointerUp, 2.85, false, 252)] // whoever steered only lets go
    [InlineData(InputKind.KeyDown, 2.2, false, 252)] // too early
    [InlineData(InputKind.KeyDown, null, false, 252)] // never
    public void The_tap_decides_what_happens_next(InputKind what, double? tapAfter, bool hit, int buff)
    {
        using var battle = new BattleScene(20000105);
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400)));
        battle.Game.Wait(0.5);
        ZEntity asking = battle.Scene.MainEntity!;
        battle.World.Scheduler.Add(new Asking { Question = new ZQuestion(ZentorDocument.Instance!.Effects[1901].QTE, asking, asking) });
        battle.Game.Wait(0.1);
        int frame = battle.World.Timer.CurLogicalFrame;
        battle.Game.Wait(tapAfter ?? 4);
        Assert.Equal(frame, battle.World.Timer.CurLogicalFrame);
        if (tapAfter != null)
            Input.Post(new InputEvent(what, 0, new(450, 400), Key: Key.Space));
        battle.Game.Wait(3);
        if (what != InputKind.KeyDown) // whoever let go comes back to a pause
        {
            Input.Post(new InputEvent(InputKind.PointerUp, 0, new(450, 400)));
            battle.Game.Wait(0.1);
            Input.Post(new InputEvent(InputKind.PointerDown, 0, new(450, 400)));
            battle.Game.Wait(0.5);
        }

        Assert.True(battle.World.Timer.CurLogicalFrame > frame && !battle.Scene.IsFreezed && battle.Scene.MainCamera.Enabled);
        Assert.Equal(hit ? 1 : 0, battle.World.CalcuateScore!.QTESucceedTimes);
        Assert.Contains(asking.Buffs!, one => one.ID == buff);
        Assert.Empty(battle.Game.Errors);
    }

    /// <summary>Within a frame, as a boss does it.</summary>
    private sealed class Asking : ZTask
    {
        public required ZQuestion Question;

        public override void Execute(ZWorld world) => world.Ask(Question);
    }
}
