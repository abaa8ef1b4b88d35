/*
 * Builds a grid of helmets from the design data each time the window is enabled, marking the worn
 * one and those the player lacks. A click moves the selection kept in _selectedHelmetData, or
 * tells where an unowned helmet can be had. Confirming sends the selection to the server and
 * closes the window only on success.
 */
using System.Globalization;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Lists all helmets. The player can choose among those that they have.</summary>
public sealed class UIHelmetChangingWindow : UIGenericWindow
{
    private const long InThePass = 810007012, InTheArena = 810007017;

    [FromTemplate] private readonly UIItemTesselGridAdapter _itemAdapter = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    /// <summary>
    /// What confirming will send. ReloadHelmet sets it to the worn helmet, so confirming without a
    /// click sends that one again; it is null when the worn ID has no item in the list.
    /// </summary>
    private ZItemGridItemData? _selectedHelmetData;

    protected override void OnWindowAwake() => _btnConfirm.Click.Add(ServerHelmetWear);

    protected override void OnWindowEnable() => ReloadHelmet().Forget();

    private async Task ReloadHelmet()
    {
        await Wait.Until(() => _itemAdapter.IsInitialized, Disabled);
        await Wait.NextFrame(Disabled);
        if (ZClient.Account is not { } account)
            return;
        // A set of numeric IDs lets each design row be checked by its key below. Text that isn't a
        // number makes long.Parse throw, which ends the reload before the grid gets its data.
        HashSet<long> owned = [.. account.GetParsedHelmet().Select(helmet => long.Parse(helmet!.ToString(), CultureInfo.InvariantCulture))];
        long worn = account.ImageIndex;
        List<ZItemGridItemData> items = [.. ZentorDocument.Instance!.Items.Where(row => row.Value.Type == ItemType.Helmet)
            .Select(row => new ZItemGridItemData
            {
                Data = ZUtility.GetDummyItemData(row.Key),
                OnClick = HelmetItemOnClick,
                IsSelectedHelmetVer = row.Key == worn,
                IsEquipped = row.Key == worn,
                NotOwned = !owned.Contains(row.Key),
                HighlightNodeName = ZHighlight.Key(ZHighlight_PlayerInfo_Helmet_New.NODE_KEY_PLAYERINFO_HELMET_ID_NEW, row.Key),
            })];
        _selectedHelmetData = items.Find(item => item.IsEquipped);
        _itemAdapter.SetNewData(items);
        _itemAdapter.ResetItems();
    }

    /// <summary>
    /// Where the player gets a helmet: at a level of the season's pass, or for a rank of the arena. Empty when nobody has it.
    /// </summary>
    private static string WhereToGet(long helmet)
    {
        AllDataSheet design = ZentorDocument.Instance!;
        string name = ZContentManager.Assets.GetItem(helmet).Name;
        // Passes are searched before the arena, so a helmet that both give is explained by the
        // pass. The first matching level wins, and index 0 is shown as level 1.
        foreach (ElitePassSetting pass in design.ElitePassSetting.Values.Where(pass => pass.Type?.CatCase == PassType.CatOneofCase.Season))
            for (int level = 0; level < pass.ElitePassRewardID.Count; level++)
                if (design.ElitePassReward.GetValueOrDefault(pass.ElitePassRewardID[level]) is { } reward
                    && (Has(reward.FreeRewardID) || Has(reward.PassRewardID)))
                {
                    return LocalizationManager.Format(InThePass, name, level + 1);
                }

        return design.PVPRankSetting.Values.FirstOrDefault(rank => Has(rank.RankReward)) is { } found
            ? LocalizationManager.Format(InTheArena, name, ZContentManager.Assets.GetRankingPVP(found.Rank).Name)
            : "";

        // A reward ID of 0 means that nothing is given and is answered before the lookup.
        bool Has(long give) => give != 0 && ZContentManager.Assets.GetGive(give).rewardItemIDs.Contains(helmet);
    }

    private void HelmetItemOnClick(ZItemGridItemData data)
    {
        if (data.NotOwned && WhereToGet(data.Data!.DesignID) is { Length: > 0 } place)
            ZUtility.ShowFloatingWindow(place, showIcon: true);
        // An unowned helmet stops here after its hint and so never becomes the selection. A second
        // click on the selected one changes nothing.
        if (data.NotOwned || data == _selectedHelmetData)
            return;
        if (_selectedHelmetData != null)
            _selectedHelmetData.IsSelectedHelmetVer = false;
        _selectedHelmetData = data;
        data.IsSelectedHelmetVer = true;
        // The flags are only data until the cells are redrawn. IsEquipped stays on the worn
        // helmet, whatever is selected.
        _itemAdapter.RefreshItems();
    }

    private async Task ServerHelmetWear()
    {
        if (_selectedHelmetData?.Data is { } helmet && (await ZClient.Instance!.HelmetWear(helmet.DesignID)).Succeed())
            await Close();
    }
}
