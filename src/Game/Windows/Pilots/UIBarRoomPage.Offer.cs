using System.Globalization;
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// The time until new pilots come, and the price for getting them at once.
public sealed partial class UIBarRoomPage
{
    [FromTemplate] private readonly UIButton _btnPilotRefreshing = null!;
    [FromTemplate] private readonly SceneObject _goPilotRefreshingPay = null!;
    [FromTemplate] private readonly UIText _textPilotRefreshingPayCost = null!;
    [FromTemplate] private readonly Countdown _textPilotUpdateCD = null!;

    /// <summary>Price in stones; 0 for free.</summary>
    private long _refreshingRequiredStone;

    private bool _isSeated;

    public void UpdatePilotRefreshingInfo()
    {
        _btnPilotRefreshing.Object.SetActive(_uiBarWindow is { IsBarTutorialFinished: true, HasCountDown: true });
        // When nobody here takes anything more, others want nothing either.
        _btnPilotRefreshing.Interactable = ZClient.Account!.AffectionLeft(ZentorDocument.Instance!) > 0;
        _refreshingRequiredStone = GetRefreshCost();
        _goPilotRefreshingPay.SetActive(_refreshingRequiredStone > 0);
        ZUtility.ShowCost(_textPilotRefreshingPayCost, _refreshingRequiredStone, ZClient.Account!.Stone >= _refreshingRequiredStone);
    }

    /// <summary>The price, which rises with each time on the same day.</summary>
    private static long GetRefreshCost()
    {
        long key = Config.BarResetItem;
        if (!ZentorDocument.Instance!.Items.TryGetValue(key, out Item? row))
        {
            Log.Error($"Invalid item ID {key} to calculate cost of pilot refreshing");
            return 0;
        }

        long price = ZUtility.GetGiveCostData(row.SynthesisID)?.Item.GetValueOrDefault(ZDefine.ITEM_STONE) ?? 0;
        string start = $"{key}:";
        string? times = ZClient.Account!.CostGrowing.Split([',', ' '])
            .FirstOrDefault(entry => entry.StartsWith(start, StringComparison.Ordinal))?[start.Length..];
        return row.CostGrowing is not { } growing ? price
            : Math.Min(price + growing.GrowingCost * (int.TryParse(times, CultureInfo.InvariantCulture, out int number) ? number : 0),
                growing.MaxCost);
    }

    private void UpdateCountDown()
    {
        UpdatePilotRefreshingInfo();
        if (_uiBarWindow.HasCountDown)
            _textPilotUpdateCD.Begin(_uiBarWindow.SecondsToNewPilots, () => RefreshWhenDue().Forget(), ZUtility.GetClockString);
    }

    /// <summary>
    /// Loads new pilots when the time is over, but not while the player sits with one of them:
    /// the servers remember a guest until others have come twice.
    /// </summary>
    private Task RefreshWhenDue() =>
        _isSeated || !_uiBarWindow.HasCountDown || _textPilotUpdateCD.SecondsLeft > 0 ? Task.CompletedTask
            : NewPilotsCome(_uiBarWindow.UpdatePilotInfo);

    private async Task ButtonPilotRefreshingOnClick()
    {
        if (_refreshingRequiredStone < 1)
            await NewPilotsCome(_uiBarWindow.RefreshPilotInfo);
        else if (ZClient.Account!.Stone < _refreshingRequiredStone)
            ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_STONE, false, _refreshingRequiredStone);
        else
            ZUtility.Open<UIBarRefreshingConfirmWindow>(window =>
            {
                window.SetRequiredStone(_refreshingRequiredStone);
                window.SetOnClickAction(() => NewPilotsCome(_uiBarWindow.RefreshPilotInfo).Forget());
            });
    }

    private async Task NewPilotsCome(Func<Task<bool>> ask)
    {
        bool others = await ask();
        if (!Object.Exists() || !Object.ActiveInHierarchy)
            return;
        UpdateCountDown();
        if (others)
            await ReloadPilot();
    }
}
