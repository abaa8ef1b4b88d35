using Zentor.Game.Client;

namespace Zentor.Windows.Tests.Pilots;

public sealed class WorkshopTests : IDisposable
{
    private readonly EveningGame _evening = new();

    public void Dispose() => _evening.Dispose();

    private HeadlessGame _game => _evening.Game;

    [Fact]
    public void What_lies_on_the_bench_makes_the_workshop_better()
    {
        foreach (long item in (long[])[ZDefine.ITEM_COIN, 50990010])
            Assert.True(_game.Servers.Patron.Give(ZClient.Account!.SerialNumber, item, 200_000));
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        _game.Open<UITechWindow>();
        _game.Wait(0.5);
        bool greeted = false;
        while (ZClient.Account!.TechnologyCenter < 4)
        {
            BenchCell next = Cells().First(cell => cell.Ready);
            long before = UITechWindow.GetTotalTechExp(ZClient.Account.TechnologyCenter, ZClient.Account.TechnologyExp);
            _game.Tap(next.Cell);
            _evening.AwaitWindow(ZDefine.WINDOW_LEVEL_UP_CONFIRM_WINODW);
            _game.Tap("buttonConfirm");
            _evening.Await(() => UITechWindow.GetTotalTechExp(ZClient.Account.TechnologyCenter, ZClient.Account.TechnologyExp) > before);
            _game.Wait(1.5); // a new skill opens a window
            if (!_game.Windows.IsWindowOpened(ZDefine.WINDOW_EQUIPMENT_SKILL_UNLOCKED))
                continue;
            greeted = true;
            _game.Tap("closeButton"); // to the end of the show
            _game.Tap("closeButton");
            _game.Wait(0.5);
        }

        Assert.True(greeted); // level 3 opens a new skill
        Assert.True(_game.Shows("4") && _game.Shows($"{ZClient.Account.TechnologyExp} / 350"));
        Assert.Empty(_game.Errors);
    }

    private readonly record struct BenchCell(Component Cell, bool Ready);

    private IEnumerable<BenchCell> Cells() => _game.Windows.FindWindow(ZDefine.WINDOW_TECH)!.Object.AllBelow<UIButton>()
        .Where(button => button.Object.Name == "btn").Select(button => new BenchCell(button, button.Object.Find("goUpgradeable") is { ActiveSelf: true }));
}
