using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>Something of the leader's that grows by levels.</summary>
public abstract class UIFormationUpgradeInfo<TData> : UIFormationInfo<TData> where TData : ZUpgradeData
{
    [FromTemplate(Optional = true)] private readonly UIImage? _imageIcon = null;

    protected abstract int? Level { get; }

    public sealed override void Refresh()
    {
        if (_imageIcon == null)
            return;
        _imageIcon.Object.SetActive(Data != null);
        if (Data != null)
            ZUtility.SetImageAsync(_imageIcon, Data.GetUpgradeDesignID(Level ?? 1)).Forget($"{this}, {Data.DesignID}");
    }
}

/// <summary>One of the leader's two skills.</summary>
public sealed class UIFormationSkillInfo : UIFormationUpgradeInfo<ZSkillData>
{
    public override bool HasEntity => Data?.Entity != null;

    public override bool HasDesign => Data?.Design != null;

    protected override int? Level => Data?.Entity?.Lv;
}

/// <summary>The leader's special equipment.</summary>
public sealed class UIFormationSpEquipInfo : UIFormationUpgradeInfo<ZSpEquipData>
{
    public override bool HasEntity => Data?.Entity != null;

    public override bool HasDesign => Data?.Design != null;

    protected override int? Level => Data?.Entity?.Lv;
}
