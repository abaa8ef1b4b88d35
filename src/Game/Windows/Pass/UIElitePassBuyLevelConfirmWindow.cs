/*
 * Lets the player choose a number of levels with a slider and hands it to a callback, which does
 * the buying. Assign sets the slider's range and starts at one level. Refresh then derives the
 * price, the button states and the reward cells from the slider's value, and runs again through
 * onClickSlider. Confirm checks the balance, closes the window and calls the callback. Reward
 * cells are created on demand and reused, with _filled marking how many already show the current
 * track.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Buys levels of the pass: their number, the price, and the rewards on the way.</summary>
public sealed class UIElitePassBuyLevelConfirmWindow : UIGenericWindow
{
    private const long Of = 810021020;

    [FromTemplate] private readonly UIButton _ButtonConfirm = null!;
    [FromTemplate] private readonly UIText _TextCurrentLevel = null!;
    [FromTemplate] private readonly UIText _TextTargetLevel = null!;
    [FromTemplate] private readonly UIText _TextLevelCount = null!;
    [FromTemplate] private readonly UIText _TextLevelMax = null!;
    [FromTemplate] private readonly UIText _TextCost = null!;
    [FromTemplate] private readonly UIButton _ButtonMinus = null!;
    [FromTemplate] private readonly UIButton _ButtonPlus = null!;
    [FromTemplate] private readonly UISlider _Slider = null!;
    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly UIRewardItem _RewardItemPrefab = null!;
    [FromTemplate] private readonly UIText _nothing = null!;

    private readonly List<UIRewardItem> _ItemList = [];
    private PassTrack? _track;
    private int _CurrentLevel;
    private long _Cost;
    private int _filled; // cells that are already filled: more levels only add rewards
    private Action<int>? _onClickAction;

    private int LevelCount => (int)_Slider.Value;

    /// <param name="buy">Called with the number of levels.</param>
    public void Assign(PassTrack track, int currentLevel, Action<int> buy)
    {
        _track = track;
        _CurrentLevel = currentLevel;
        _onClickAction = buy;
        // The range ends at the levels still to come: 50 rows at level 47 allow 3.
        _Slider.Max = track.Rows.Count - currentLevel;
        // Set without the event, so that Refresh doesn't run while _filled still counts the cells
        // of the previous track. The call below does it once everything is set.
        _Slider.SetWithoutEvent(1);
        _filled = 0;
        _TextCurrentLevel.Text = $"{currentLevel}";
        _TextLevelMax.Text = LocalizationManager.Format(Of, track.Rows.Count - currentLevel);
        Refresh();
        _scrollRect.VerticalPosition = 1;
    }

    [BoundInTemplate]
    public void onClickSlider() => Refresh();

    protected override void OnWindowAwake()
    {
        _ButtonConfirm.Click.Add(Confirm);
        _ButtonPlus.Click.Add(() => _Slider.Value++);
        _ButtonMinus.Click.Add(() => _Slider.Value--);
        this.Listen(EGameEvent.RESOURCE_CHANGED, ShowCost);
    }

    protected override void OnClosed()
    {
        _track = null;
        _onClickAction = null;
    }

    private void Refresh()
    {
        // There is no track before Assign and after closing, so a slider event at such a time has
        // nothing to show.
        if (_track == null)
            return;
        _TextTargetLevel.Text = $"{_CurrentLevel + LevelCount}";
        _TextLevelCount.Text = $"{LevelCount}";
        _ButtonConfirm.Interactable = LevelCount > 0;
        _ButtonMinus.Interactable = LevelCount > 0;
        _ButtonPlus.Interactable = LevelCount < _Slider.Max;
        _Cost = ZentorDocument.Instance!.PriceOf(_CurrentLevel, _CurrentLevel + LevelCount, ZClient.Account!.SeasonScore);
        ShowCost();

        int shown = 0;
        for (int i = 0; i < LevelCount; i++)
        {
            // Rows count from 0, so the row at index _CurrentLevel is the next one to reach. At
            // level 10 with 3 levels chosen, rows 10, 11 and 12 are read.
            UIElitePassItem row = _track.Rows[_CurrentLevel + i];
            if (_track.Pass.ObtainPass)
                ShowReward(shown++, row.Pay);
            if (row.Free.ItemID > 0)
                ShowReward(shown++, row.Free);
        }

        // Surplus cells are only hidden and keep their rewards, so moving the slider up again just
        // shows them.
        for (int i = 0; i < _ItemList.Count; i++)
            _ItemList[i].Object.SetActive(i < shown);
        _nothing.Object.SetActive(shown == 0);
        _nothing.Text = _track.TellGap(_CurrentLevel, _CurrentLevel + LevelCount);
    }

    private void ShowReward(int index, PassReward reward)
    {
        if (index == _ItemList.Count)
            _ItemList.Add(_RewardItemPrefab.Copy());
        // Fewer levels always give the first part of the same list, so a filled cell stays right.
        // If 3 levels filled 5 cells, going to 2 and back writes nothing, and a fourth level
        // starts writing at index 5.
        if (index < _filled)
            return;
        _ItemList[index].SetReward(reward.Line);
        _filled = index + 1;
    }

    private void ShowCost() => ZUtility.ShowCost(_TextCost, _Cost, ShopGoods.CanPay(ZDefine.ITEM_STONE, _Cost));

    private async Task Confirm()
    {
        if (!ShopGoods.CanPay(ZDefine.ITEM_STONE, _Cost))
        {
            ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, false, _Cost);
            return;
        }

        // Callback and number are read before closing, since OnClosed clears the callback.
        Action<int>? buy = _onClickAction;
        int levels = LevelCount;
        await Close();
        buy?.Invoke(levels);
    }
}
