using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Base of the leader's skills and equipment in the formation.</summary>
public abstract class UIFormationUpgradeInfo<TData> : UIFormationInfo<TData> where TData : ZUpgradeData
{
    [FromTemplate(Optional = true)] private readonly UIImage? _imageIcon = null;

    public override bool HasEntity => Data?.Level != null;

    public override bool HasDesign => Data is { HasDesign: true };

    public sealed override void Refresh()
    {
        if (_imageIcon == null)
            return;
        _imageIcon.Object.SetActive(Data != null);
        if (Data != null)
            ZUtility.SetImageAsync(_imageIcon, Data.GetUpgradeDesignID(Data.Level ?? 1)).Forget($"{this}, {Data.DesignID}");
    }
}

/// <summary>One of the leader's two skills.</summary>
public sealed class UIFormationSkillInfo : UIFormationUpgradeInfo<ZSkillData>;

/// <summary>The leader's special equipment.</summary>
public sealed class UIFormationSpEquipInfo : UIFormationUpgradeInfo<ZSpEquipData>;
