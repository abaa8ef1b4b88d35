using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks somebody who has just got a fine aircraft to say a word about the game on its page.</summary>
public sealed class UIAppStoreConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    /// <summary>Once for all that was gained together, after it has been shown; never again once the player was there.</summary>
    public static async Task OfferAfter(params IEnumerable<long> aircraft)
    {
        if (ZUtility.IsAppStoreOffered() && aircraft.Any(id => ZentorDocument.Instance!.Airplanes.GetValueOrDefault(id)?.Star >= ZUtility.AIRCRAFT_STAR_TRIGGER_APP_STORE))
            await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_APP_STORE_CONFIRM);
    }

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(Close);
        _btnConfirm.Click.AddOnce(() =>
        {
            ZUtility.DoOpenAppStore().Forget();
            return Close();
        });
    }
}
