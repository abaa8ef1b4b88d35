using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Says in the lobby, once for each rank, that a promotion is due: nobody gets it without asking, and a portrait's red dot is one of many.</summary>
public sealed class PromotionCall : Component
{
    private const long Due = 810710046;
    private const float Rest = 1;
    private const string Told = "Promotion.Told";

    protected override void OnEnabled() => Tell().Forget();

    private async Task Tell()
    {
        await Wait.Until(() => ZLobbyModule.Instance is { IsBusy: false }, Disabled);
        do
            await Wait.RealSeconds(Rest, Disabled);
        while (ZLobbyModule.Instance is not { IsBusy: false } || ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE) || UIWindowManager.Instance?.FrontWindow is { Type: not WindowTypes.Inner });
        if (!GameTools.IsGuideFinished() || !ZUtility.IsPromotionDue() || SaveManager.GetInt(Told) >= ZClient.Account!.Commission)
            return;
        SaveManager.SetInt(Told, (int)ZClient.Account.Commission);
        ZUtility.ShowFloatingWindow(LocalizationManager.Get(Due), showIcon: true);
    }
}
