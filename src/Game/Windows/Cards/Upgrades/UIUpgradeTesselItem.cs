/*
 * Shows one upgrade item as a card with name, marks and the user's name. Show first sets the
 * cell's own parts, then, if there is a design, prepares the card's flags and assigns the data.
 * Subclasses can change through IsEmpty when the placeholder appears.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using static Zentor.Game.Windows.UIUpgradeUnit;

namespace Zentor.Game.Windows;

/// <summary>A cell of the grid: a card with the marks of its item.</summary>
public abstract class UIUpgradeTesselItem<TItem, TData> : ZTesselItem<TItem>
    where TItem : ZUpgradeGridItemData<TItem, TData>
    where TData : ZUpgradeData
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _goNoInfo = null;
    [FromTemplate(Optional = true)] private readonly UIUpgradeUnit? _unit = null;
    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly SceneObject _noneChosen = null!;
    [FromTemplate] private readonly SceneObject _goUserName = null!;
    [FromTemplate] private readonly UIText _textUserName = null!;

    public bool HasEntity => Data?.Data?.Level != null;

    public bool HasDesign => Data?.Data is { HasDesign: true };

    protected override float LongPressSeconds => 1;

    /// <summary>True to show a placeholder.</summary>
    protected virtual bool IsEmpty => !HasDesign;

    protected override void Show(TItem item)
    {
        _goNoInfo?.SetActive(IsEmpty);
        // Without a design the card is hidden and can't carry the Selected mark, so the cell has
        // its own for that case.
        _noneChosen.SetActive(!HasDesign && item.IsSelected);
        _textName.Text = HasDesign ? item.Data!.GetName(item.Data.Level ?? 1) : "";
        // The plate needs both an equipped item and a name that is neither null nor empty.
        _goUserName.SetActive(item is { IsEquipped: true, UserName.Length: > 0 });
        _textUserName.Text = item.UserName;
        if (_unit is not { } card)
            return;
        card.Object.SetActive(HasDesign);
        if (!HasDesign)
            return;
        // The reset clears marks left by the previous item before this one's are added.
        card.SetDisplayableGoFlags();
        card.AddGoFlag((item.IsSelected ? GoFlag.Selected : 0) | (item.IsEquipped ? GoFlag.Equipped : 0));
        card.RefreshUnitGameobject();
        card.Assign(item.Data);
    }
}
