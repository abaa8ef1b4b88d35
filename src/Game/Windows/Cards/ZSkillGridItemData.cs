using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What a grid shows of one leader's skill. Without data it is the empty cell that pickers put first.</summary>
public sealed class ZSkillGridItemData : ZTesselGridItemData<ZSkillGridItemData>
{
    public ZSkillData? Data { get; set => Set(ref field, value); }

    public bool IsSelected { get; set => Set(ref field, value); }

    public bool IsEquipped { get; set => Set(ref field, value); }
}
