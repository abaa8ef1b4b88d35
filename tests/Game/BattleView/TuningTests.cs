using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

public sealed class TuningTests
{
    [Fact]
    public void The_sliders_lie_over_the_battle_only_while_somebody_wants_them()
    {
        using var battle = new BattleScene(BattleScene.Training);
        var menu = Assets.Find<Template>("battle/DebugMenu")!.Instantiate<ZDebugMenuBehaviour>(battle.Display.Object.Parent);
        battle.Game.Do(() => menu.Initialize(battle.Scene.MoveBehaviour!, battle.Scene.MenuBehaviour!));
        Assert.Empty(menu.Object.AllBelow<UISlider>());
        battle.Game.Tap("Open");
        Assert.Equal(5, menu.Object.AllBelow<UISlider>().Count);
        battle.Game.Tap("Close");
        Assert.Empty(menu.Object.AllBelow<UISlider>());
        Assert.Empty(battle.Game.Errors);
    }
}
