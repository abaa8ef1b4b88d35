/*
 * Shows what the next level of a part costs and follows an upgrade that is already running.
 * RefreshEquipDetail sets _upgradeCD first and then calls ShowPrices when no upgrade runs, or
 * ShowRemainSecond when one does. ShowPrices leaves amounts and "enough" flags in fields, which
 * the button handlers read at the time of a tap. A handler leads to the shop or goes through Ask,
 * which opens the confirmation window and hands over the action from Data to be run once the
 * player agrees.
 */
using System.Globalization;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Price of the next level, and the progress of a running upgrade.
public sealed partial class UIEquipTesselItem
{
    private const int Upgrading = 810003033, Ready = 810003747;

    [FromTemplate] private readonly SceneObject _goEquipUpgradeOptions = null!;
    [FromTemplate] private readonly UIText _textUpgradeRequiredCoin = null!;
    [FromTemplate] private readonly SceneObject _goUpgradeArrowCoin = null!;
    [FromTemplate] private readonly UIText _textUpgradeRequiredStone = null!;
    [FromTemplate] private readonly SceneObject _goUpgradeArrowStone = null!;
    [FromTemplate] private readonly SceneObject _goUpgradeArrowItem = null!;
    [FromTemplate] private readonly UIText _textUpgradeTime = null!;
    [FromTemplate] private readonly UIImage _imageRequiredItem = null!;
    [FromTemplate] private readonly UIText _textUpgradeRequiredItem = null!;
    [FromTemplate] private readonly SceneObject _goEquipUpgradingInfo = null!;
    [FromTemplate] private readonly UIText _textUpgrading = null!;
    [FromTemplate] private readonly Countdown _textUpgradeRemainSeconds = null!;
    [FromTemplate] private readonly UIImage _imageProgress = null!;
    [FromTemplate] private readonly UIText _textSpeedUpStone = null!;

    /// <summary>Format for the remaining time.</summary>
    [FromTemplate] private readonly UIText _textUpgradeRemainSecondsTemplate = null!;

    [FromTemplate] private readonly UIButton _btnUpgradeCoin = null!;
    [FromTemplate] private readonly UIButton _btnUpgradeStone = null!;
    [FromTemplate] private readonly UIButton _btnUpgradeItem = null!;
    [FromTemplate] private readonly UIButton _btnUpgradeSpeedUp = null!;
    [FromTemplate] private readonly UIButton _btnUpgradeComplete = null!;

    /// <summary>
    /// Server time in seconds at which the running upgrade ends, or -1 when none runs.
    /// RefreshEquipDetail must set it before Remaining is used.
    /// </summary>
    private int _upgradeCD;
    private long _requiredCoin;
    private long _requiredStone;
    private long _requiredSeconds;
    private long _requiredItemDesignID;
    private long _requiredItemCount;
    private bool _isCoinEnough;
    private bool _isStoneEnough;

    /// <summary>
    /// Clamped to 0, so an upgrade that is past its end and the value -1 both read as nothing
    /// remaining.
    /// </summary>
    private int Remaining => (int)Math.Max(_upgradeCD - ZClient.Instance!.ServerTime, 0);

    /// <summary>Price in stones for finishing the upgrade now: one for each period that has begun.</summary>
    public long GetRequiredStonBySpeedUp()
    {
        // At least 1, so that a configured 0 can't cause a division by zero. Adding period - 1
        // rounds up: with a period of 60, 61 seconds give (61 + 59) / 60 = 2 stones, 60 give 1,
        // and 0 give 0.
        long period = Math.Max((int)ZentorDocument.Instance!.GameConfigs.SecondStone, 1);
        return (Remaining + period - 1) / period;
    }

    /// <param name="row">Row of the current level, which contains the price of the next one.</param>
    private void ShowPrices(EquipmentLV? row)
    {
        // The row can offer two prices. The first belongs to the upgrade with a waiting time and
        // feeds the coin button; the second feeds the stone or item button, whose handlers pass 0
        // seconds. Either is null when the row has none, and its button is then hidden.
        OrderedDictionary<long, long>? timed = row?.CDU is { } work ? ZUtility.GetGiveCostData(work.GiveID)?.Item : null,
            paid = row is { UR: not 0 } ? ZUtility.GetGiveCostData(row.UR)?.Item : null;
        _btnUpgradeCoin.Object.SetActive(timed != null);
        _requiredCoin = timed?.GetValueOrDefault(ZDefine.ITEM_COIN) ?? 0;
        _requiredSeconds = row?.CDU?.Time ?? 0;
        // Without a timed price this counts as enough. A timed price that doesn't mention coins is
        // shown as 0.
        _isCoinEnough = timed == null || ZClient.Account!.Coin >= _requiredCoin;
        ZUtility.ShowCost(_textUpgradeRequiredCoin, _requiredCoin, _isCoinEnough);
        _goUpgradeArrowCoin.SetActive(_isCoinEnough);
        _textUpgradeTime.Text = ZUtility.GetDurationString((int)_requiredSeconds);

        // Stones take precedence: the item button appears just for a price that has entries but no
        // stones, so the two buttons never show together. A null or empty price shows neither.
        bool hasStone = paid?.ContainsKey(ZDefine.ITEM_STONE) == true, useItem = paid is { Count: > 0 } && !hasStone;
        _btnUpgradeStone.Object.SetActive(hasStone);
        _requiredStone = hasStone ? paid![ZDefine.ITEM_STONE] : 0;
        _isStoneEnough = !hasStone || ZClient.Account!.Stone >= _requiredStone;
        ZUtility.ShowCost(_textUpgradeRequiredStone, _requiredStone, _isStoneEnough);
        _goUpgradeArrowStone.SetActive(_isStoneEnough);

        _btnUpgradeItem.Object.SetActive(useItem);
        // The item fields keep their former values here. They are read again by the handler of the
        // button that was just hidden.
        if (!useItem)
            return;
        (_requiredItemDesignID, _requiredItemCount) = paid!.First();
        int owned = ZItemManager.Instance.GetOwnedItemCount(_requiredItemDesignID);
        ZUtility.ShowCost(_textUpgradeRequiredItem, $"{owned} / {_requiredItemCount}", owned >= _requiredItemCount);
        _goUpgradeArrowItem.SetActive(owned >= _requiredItemCount);
        ZUtility.SetImageAsync(_imageRequiredItem, _requiredItemDesignID).Forget();
    }

    private void ShowRemainSecond(EquipmentLV? row)
    {
        string format = _textUpgradeRemainSecondsTemplate.Text;
        // At least 1, because the progress below divides by it.
        long whole = Math.Max(row?.CDU?.Time ?? 0, 1);
        // The callback does more than supply the text: it also switches the buttons, moves the bar
        // and renews the price, so these stay in step with the countdown.
        _textUpgradeRemainSeconds.Begin(Remaining, null, seconds =>
        {
            _btnUpgradeSpeedUp.Object.SetActive(seconds > 0);
            _btnUpgradeComplete.Object.SetActive(seconds == 0);
            // Share of the time that has passed: with 150 of 600 seconds left it is 1 - 0.25 =
            // 0.75. If more is left than the row states, the ratio is capped at 1 and the bar
            // stays empty.
            _imageProgress.FillAmount = 1 - Math.Min((float)seconds / whole, 1);
            long price = GetRequiredStonBySpeedUp();
            ZUtility.ShowCost(_textSpeedUpStone, price, ZClient.Account!.Stone >= price);
            _textUpgrading.TextID = seconds > 0 ? Upgrading : Ready;
            if (seconds == 0)
                return "";
            TimeSpan time = TimeSpan.FromSeconds(seconds);
            return string.Format(CultureInfo.InvariantCulture, format, $"{time.Hours:00}", $"{time.Minutes:00}", $"{time.Seconds:00}");
        });
    }

    /// <summary>
    /// Uses the flag from the latest ShowPrices, which RefreshEquipDetail calls again when
    /// resources change. Too few coins lead to the shop instead of the confirmation.
    /// </summary>
    private void ButtonUpgradeCoinOnClick()
    {
        if (!_isCoinEnough)
            ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_COIN, false, _requiredCoin);
        else
            Ask(UIHangarAircraftUpgradeConfirmWindow.ComfirmType.Upgrade,
                ZDefine.ITEM_COIN, _requiredCoin, _requiredSeconds, Data?.BtnUpgradeCoinOnClickAction);
    }

    private void ButtonUpgradeStoneOnClick()
    {
        if (!_isStoneEnough)
            ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, false, _requiredStone);
        else
            Ask(UIHangarAircraftUpgradeConfirmWindow.ComfirmType.Upgrade,
                ZDefine.ITEM_STONE, _requiredStone, 0, Data?.BtnUpgradeStoneOnClickAction);
    }

    private void ButtonUpgradeItemOnClick() =>
        Ask(UIHangarAircraftUpgradeConfirmWindow.ComfirmType.Upgrade,
            _requiredItemDesignID, _requiredItemCount, 0, Data?.BtnUpgradeItemOnClickAction);

    /// <summary>
    /// The price is worked out at the tap and stays fixed in the confirmation window, even if
    /// another period ends meanwhile.
    /// </summary>
    private void ButtonSpeedUpOnClick() =>
        Ask(UIHangarAircraftUpgradeConfirmWindow.ComfirmType.SpeedUp,
            ZDefine.ITEM_STONE, GetRequiredStonBySpeedUp(), 0, Data?.BtnSpeedUpOnClickAction);

    /// <summary>
    /// Does nothing without an action or data. The action receives this item, and runs on
    /// confirmation rather than on the tap.
    /// </summary>
    private void Ask(
        UIHangarAircraftUpgradeConfirmWindow.ComfirmType type, long item, long amount, long seconds, Action<UIEquipTesselItem>? yes)
    {
        if (yes == null || Data is not { } data)
            return;
        ZUtility.Open<UIHangarAircraftUpgradeConfirmWindow>(window =>
        {
            window.Name(GetEquipmentName(), data.Level, _imageEquipNewPart.ShownSprite);
            window.Assign(type, item, amount, seconds);
            window.SetConfirmAction(() => yes(this));
            // Once the upgrade has finished by itself there is nothing left to pay for, so the
            // question closes.
            if (type == UIHangarAircraftUpgradeConfirmWindow.ComfirmType.SpeedUp)
                window.CloseWhen(() => Remaining == 0).Forget();
        });
    }
}
