using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Asks a player who has just got a valuable aircraft to rate the game.</summary>
public sealed class UIAppStoreConfirmWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    /// <summary>
    /// Opens the window if one of these aircraft is valuable enough, after they were all shown. Not again when the player has already
    /// visited the page.
    /// </summary>
    public static async Task OfferAfter(params IEnumerable<long> aircraft)
    {
        if (ZUtility.IsAppStoreOffered() && aircraft.Any(id =>
            ZentorDocument.Instance!.Airplanes.GetValueOrDefault(id)?.Star >= ZUtility.AIRCRAFT_STAR_TRIGGER_APP_STORE))
        {
            await UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_APP_STORE_CONFIRM);
        }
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
