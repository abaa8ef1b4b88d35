/*
 * Explains which component is missing and offers ways to get it. Assign fills in the counts, the
 * stages that give the component and the text of DescribeFit, and keeps the tier for later. The
 * store button opens the parcels in the shop, while the mission button shows a message chosen by
 * that tier. Assign therefore has to run before the mission button can give the right text.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Tells where to get more components when the player has too few for a slot.</summary>
public sealed class UIHangarAircraftUpgradeComponentNotEnoughWindow : UIGenericWindow
{
    private const long Title = ZDefine.LOCALIZATION_COMPONTENT_NOT_ENOUGH_TITLE;

    /// <summary>Row of the sheet Gacha with components.</summary>
    private const long WorkshopParcels = 36000002;

    private const long NotEnough = 810003715, NotEnoughButFlown = 810003750, Fitting = 810003769, OtherSeries = 810003770;

    /// <summary>Text for the first tier. Those of the other tiers follow.</summary>
    private const long Sources = ZDefine.LOCALIZATION_COMPONTENT_NOT_ENOUGH_CONTENT_T1;

    [FromTemplate] private readonly UIButton _btnCancel = null!;

    /// <summary>
    /// May be absent from the template, so its handler is added only if it exists.
    /// </summary>
    [FromTemplate(Optional = true)] private readonly UIButton? _btnConfirm = null;

    [FromTemplate] private readonly UIButton _btnGoStore = null!;
    [FromTemplate] private readonly UIButton _btnGoMission = null!;
    [FromTemplate] private readonly UIRewardItem _rewardItem = null!;
    [FromTemplate] private readonly UIText _textName = null!;

    /// <summary>Says which components fit, and for which other series the player has some.</summary>
    [FromTemplate] private readonly UIText _textFits = null!;

    /// <summary>Names of the stages that give them.</summary>
    [FromTemplate] private readonly UIText _textFlights = null!;

    [FromTemplate] private readonly UIText _textRequiredCount = null!;
    [FromTemplate] private readonly UIText _textCurrentCount = null!;

    /// <summary>
    /// Kept from Assign until the mission button is tapped, where it selects the message.
    /// </summary>
    private Tier _Tier;
    private Action<long>? _onClickAction;

    public void Assign(long ItemID, int ItemCount, long ItemRequired, Tier tier)
    {
        _Tier = tier;
        _textCurrentCount.Text = NumberTexts.Grouped[ItemCount];
        _textRequiredCount.Text = $"{ItemRequired}";
        _textName.Text = ZContentManager.Assets.GetItem(ItemID).Name;
        _rewardItem.Assign(ItemID, NumberTexts.Grouped[ItemCount]);
        _textFits.Text = DescribeFit(ItemID);
        string flights = string.Join(LocalizationManager.Get(ZDefine.LOCALIZATION_COMMA),
            ZUtility.GetStagesWithReward(ItemID).Select(ZUtility.GetStageTitle));
        // An empty list of stages gets the plain text, because the other one needs names to
        // insert.
        _textFlights.Text = flights.Length == 0
            ? LocalizationManager.Get(NotEnough)
            : LocalizationManager.Format(NotEnoughButFlown, flights);
    }

    /// <param name="action">Called for the button, with 0.</param>
    public void SetOnClickAction(Action<long>? action) => _onClickAction = action;

    protected override void OnWindowAwake()
    {
        _btnCancel.Click.Add(Close);
        _btnConfirm?.Click.Add(() =>
        {
            _onClickAction?.Invoke(0);
            return Close();
        });
        _btnGoStore.Click.Add(() => UIShortcut.GoMallGacha(WorkshopParcels));
        _btnGoMission.Click.Add(ButtonGoMissionOnClick);
    }

    /// <summary>
    /// Names the series and rarity that fit, and adds a second line if the player owns similar
    /// components of other series. Gives an empty text if the component isn't in the design data.
    /// </summary>
    private static string DescribeFit(long component)
    {
        if (ZentorDocument.Instance?.Items.GetValueOrDefault(component) is not { } wanted)
            return "";
        // The rarity's distance from Common is added to the first text's number, so Common uses
        // that text itself and a rarity one higher uses the next.
        string fits = LocalizationManager.Format(Fitting, ZUtility.GetSeriesTitle(wanted.Series),
            LocalizationManager.Get(ZDefine.LOCALIZATION_RARITY_COMMON + (int)wanted.Rarity - (int)Rarity.Common));
        // Looks for the same category and rarity in a different series, which explains why
        // components the player owns don't fit. Several items of one series yield its title once.
        string[] others = [.. ZUtility.GetOwnedItemByType(ItemType.Components).Select(item => ZentorDocument.Instance.Items[item.DesignID])
            .Where(item => item.WeaponCategory == wanted.WeaponCategory && item.Rarity == wanted.Rarity && item.Series != wanted.Series)
            .Select(item => ZUtility.GetSeriesTitle(item.Series)).Distinct()];
        return others.Length == 0 ? fits
            : fits + "\n" + LocalizationManager.Format(
                OtherSeries, string.Join(LocalizationManager.Get(ZDefine.LOCALIZATION_COMMA), others));
    }

    /// <summary>
    /// Tier1 uses Sources itself, and Tier3 uses Sources + 2. A tier outside Tier1 to Tier4 has no
    /// text in this run, so the message stays empty.
    /// </summary>
    private void ButtonGoMissionOnClick() => ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
    {
        ButtonMode = UIMessageWindow.ButtonMode.Confirm,
        Title = LocalizationManager.Get(Title),
        Msg = _Tier is >= Tier.Tier1 and <= Tier.Tier4 ? LocalizationManager.Get(Sources + (int)_Tier - (int)Tier.Tier1) : "",
    });
}
