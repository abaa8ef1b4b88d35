/*
 * Fills one row of the probability list for a group of possible rewards. ShowAircraft adds a copy
 * of the sample for each aircraft, while ShowItem settles the picture, name and amount; both use
 * Show for the probability, the bar and the choice of members to list. _members then drives the
 * tap, which switches _textMembers between all names and a mere count. After a switch, Resized
 * lets the owner fit its layout to the new height.
 */
using System.Globalization;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// A group of items that a draw can give, with its probability. It shows the aircraft and lists the names of other items: a few at first,
/// all after a tap.
/// </summary>
public sealed class UIMallGachaProbabilityDescItem : Component, IPointerClick
{
    /// <summary>
    /// Up to four members are listed at once and a tap does nothing; five or more start as a count.
    /// </summary>
    private const int FewNames = 4, KindsID = 810006040, SeriesID = 810006044;

    /// <summary>Names for all items of one type. They contain a place for the rarity.</summary>
    private static readonly Dictionary<ItemType, int> _groups = new()
    {
        [ItemType.Components] = 810006031, [ItemType.ComponentEnhancements] = 810006032,
        [ItemType.DesignDiagram] = 810006033, [ItemType.LegendaryShard] = 810006034,
        [ItemType.SkillBook] = 810006035, [ItemType.TrainingManual] = 810006036, [ItemType.Gift] = 810006037,
    };

    [FromTemplate] private readonly SceneObject _goAircraftInfoRoot = null!;
    [FromTemplate] private readonly UIRarity _uiRarity = null!;
    [FromTemplate] private readonly SceneObject _goItemInfoRoot = null!;
    [FromTemplate] private readonly UIImage _imageItem = null!;
    [FromTemplate] private readonly UIText _textItemName = null!;
    [FromTemplate] private readonly TooltipShower _tooltipShower = null!;
    [FromTemplate] private readonly UIText _textProb = null!;
    [FromTemplate] private readonly UIText _textMembers = null!;
    [FromTemplate] private readonly SceneObject _goAircraft = null!;

    /// <summary>Inactive sample of an aircraft.</summary>
    [FromTemplate] private readonly ParcelAircraft _aircraft = null!;

    /// <summary>Bar whose length shows the probability.</summary>
    [FromTemplate] private readonly UIImage _bar = null!;

    /// <summary>
    /// Empty for aircraft and for groups of fewer than two items, which hides the text and makes
    /// taps do nothing.
    /// </summary>
    private long[] _members = [];

    /// <summary>Called when the row's height has changed.</summary>
    public Action? Resized { get; set; }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_members.Length <= FewNames)
            return;
        // The text itself is the state: if it equals the count, the names are hidden and this tap
        // shows them all, otherwise it goes back to the count.
        ShowMembers(_textMembers.Text == Kinds());
        AudioManager.PlaySound("tap");
        Resized?.Invoke();
    }

    /// <summary>
    /// Meant for a fresh row, because copies from an earlier call aren't removed.
    /// </summary>
    public void ShowAircraft(ZGiveProbabilityData group)
    {
        _uiRarity.Rarity = group.AircraftStarValue;
        Show(true, group);
        foreach (long id in group.Members)
        {
            ParcelAircraft copy = _aircraft.Copy();
            copy.Object.SetActive(true);
            copy.Assign(id);
        }
    }

    /// <param name="displayItemID">Item that stands for the group.</param>
    public void ShowItem(long displayItemID, ZGiveProbabilityData group)
    {
        (long Item, string Amount)[] things =
            [.. group.Members.Select(thing => ZClient.Account!.WhatComesFor(thing, $"{group.Amount}")).Distinct()];
        // Members are replaced by what they come as for this account, and equal pairs of item and
        // amount count once: three members that come as two different pairs leave two. The code
        // below and Show work with this shorter list.
        group.Members = [.. things.Select(thing => thing.Item)];
        // If all members come to the same thing, the row shows that item and its amount instead of
        // the display item.
        if (things is [var only])
        {
            displayItemID = only.Item;
            group.Amount = int.Parse(only.Amount, CultureInfo.InvariantCulture);
        }

        ZUtility.SetImageAsync(_imageItem, displayItemID).Forget();
        bool isOne = group.Members.Length < 2;
        // A common name such as that of a type with its rarity is used only for several members
        // whose display item has a type in _groups; otherwise the item's own name serves. The
        // rarity's text is found by its distance from Common, so a rarity two above it uses the ID
        // two higher, and the texts must keep the enum's order.
        string name = !isOne && ZentorDocument.Instance!.Items.GetValueOrDefault(displayItemID) is { } row
            && _groups.TryGetValue(row.Type, out int text)
            ? LocalizationManager.Format(text,
                LocalizationManager.Get(ZDefine.LOCALIZATION_RARITY_COMMON + (int)row.Rarity - (int)Rarity.Common))
            : ShopGoods.NameOf(displayItemID);
        _textItemName.Text = $"{name} {ShopGoods.AmountOf(displayItemID, group.Amount)}".TrimEnd();
        // A tooltip for one item would mislead in a row that stands for several, so those pass 0.
        _tooltipShower.SetWindow(isOne ? displayItemID : 0, 0);
        Show(false, group);
    }

    private void Show(bool isAircraft, ZGiveProbabilityData group)
    {
        _goAircraftInfoRoot.SetActive(isAircraft);
        _goItemInfoRoot.SetActive(!isAircraft);
        _goAircraft.SetActive(isAircraft);
        // A share of 0.125 reads as 12.50% and fills an eighth of the bar.
        double share = group.Weight / group.TotalWeight;
        _textProb.Text = $"{share * 100:N2}%";
        _bar.FillAmount = (float)share;
        // Must be set before ShowMembers, which reads it for the names as well as for the count.
        _members = group.Members.Length > 1 && !isAircraft ? [.. group.Members] : [];
        ShowMembers(_members.Length <= FewNames);
    }

    private void ShowMembers(bool all)
    {
        _textMembers.Object.SetActive(_members.Length > 0);
        // GroupBy keeps the order in which series first appear and gives each one line; everything
        // without a series shares the line of the empty key.
        _textMembers.Text = all ? string.Join('\n', _members.GroupBy(SeriesOf).Select(Names)) : Kinds();
    }

    /// <summary>The series of a component: those of a series are listed together.</summary>
    private static string SeriesOf(long designID) =>
        ZentorDocument.Instance!.Items.GetValueOrDefault(designID) is { Type: ItemType.Components } component ? component.Series : "";

    private static string Names(IGrouping<string, long> things)
    {
        // Items of a series use short names, since the series title is put into the same line; the
        // others need their full names.
        bool isSeries = things.Key.Length > 0;
        string names = string.Join(" · ",
            things.Select(thing => isSeries ? ZContentManager.Assets.GetItem(thing).ShortName : ShopGoods.NameOf(thing)));
        return isSeries ? LocalizationManager.Format(SeriesID, ZUtility.GetSeriesTitle(things.Key), names) : names;
    }

    private string Kinds() => LocalizationManager.Format(KindsID, _members.Length);
}
