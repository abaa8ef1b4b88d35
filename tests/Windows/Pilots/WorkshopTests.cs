using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Rules;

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
            Assert.Contains(Cells().ToArray(), IsOffered);
            long before = UITechWindow.GetTotalTechExp(ZClient.Account.TechnologyCenter, ZClient.Account.TechnologyExp);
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

        // Only what is marked can be confirmed, and nothing before its time.
        bool IsOffered(BenchCell thing)
        {
            _game.Do(() => thing.Cell.OnPointerClick(null!)); // it may be further along in its list
            _evening.AwaitWindow(ZDefine.WINDOW_LEVEL_UP_CONFIRM_WINODW);
            UIGenericWindow question = _game.Windows.TopWindow!;
            bool isOffered = question.Object.AllBelow<UIButton>(includeInactive: false)
                .Exists(button => button is { Interactable: true, Object.Name: "buttonConfirm" });
            Assert.Equal(thing.Ready, isOffered);
            if (!isOffered)
                _game.Close(question);
            return isOffered;
        }
    }

    [Fact]
    public void Points_go_to_the_talents_that_were_chosen()
    {
        _game.Servers.Patron.Look(ZClient.Account!.SerialNumber, able => able.Account.PropertyPoint = 3);
        _game.Run(ZClient.Instance!.GetPlayerInfo);
        List<UILeaderTrainItem> talents = _game.Open<UILeaderTraining>().Object.AllBelow<UILeaderTrainItem>();
        _game.Wait(0.5);
        foreach (int talent in (int[])[1, 2, 2])
            _game.Tap(talents[talent].Object.Find("button")!.Rect);
        _game.Tap("ApplyButton");
        _evening.Await(() => ZClient.Account.PropertyPoint == 0);
        Assert.Equal((0, 1, 2), (ZClient.Account.Property1, ZClient.Account.Property2, ZClient.Account.Property3));
    }

    [Theory]
    [InlineData(ZDefine.WINDOW_TECH, "UITechSpEquipItem_0/btn")]
    [InlineData("UILeaderTraining", "Skill_61000001/button")]
    [InlineData(ZDefine.WINDOW_PILOT_TRAIN_ITEM, "buttonUpgrade")]
    public void A_tap_on_what_has_no_next_level_yet_does_nothing(string window, string cell)
    {
        AllDataSheet sheets = ZentorDocument.Instance!;
        ZPilotData pilot = ZUtility.GetJoinedPilot()[0];
        Skillinfo[] tracks =
        [
            sheets.SpecialEquipments[ZUtility.GetAllSpEquipData()[0].DesignID].UpgradeSkill[0],
            sheets.PlayerSkills[61000001].UpgradeSkill[0],
            .. pilot.Design.UpgradeSkill,
        ];
        long[] next = [.. tracks.Select(track => track.UpgradeID[1])];
        try
        {
            foreach (Skillinfo track in tracks)
                track.UpgradeID[1] = 0;
            _game.Run(() => _game.Windows.OpenWindow<UIGenericWindow>(window, opened =>
            {
                if (opened is not UIPilotTrainItem training)
                    return;
                training.Assign(pilot, false, true);
                training.SelectPage(UIPilotTrainItem.PilotTrainPage.SKILL_PAGE);
            }));
            _game.Wait(1);
            _game.Tap(cell);
            _game.Wait(0.5);
            Assert.False(_game.Windows.IsWindowOpened(ZDefine.WINDOW_LEVEL_UP_CONFIRM_WINODW));
        }
        finally
        {
            for (int i = 0; i < tracks.Length; i++)
                tracks[i].UpgradeID[1] = next[i];
        }
    }

    private readonly record struct BenchCell(UIButton Cell, bool Ready);

    private IEnumerable<BenchCell> Cells() => _game.Windows.FindWindow(ZDefine.WINDOW_TECH)!.Object.AllBelow<UIButton>()
        .Where(button => button.Object.Name == "btn")
        .Select(button => new BenchCell(button, button.Object.Find("goUpgradeable") is { ActiveSelf: true }));
}
