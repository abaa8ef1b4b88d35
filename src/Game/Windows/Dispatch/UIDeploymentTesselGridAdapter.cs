using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The errands as pages to swipe.</summary>
public sealed class UIDeploymentTesselGridAdapter : ZTesselGridAdapter<ZDeploymentGridItemData, UIDeploymentTesselItem>;

/// <summary>One page.</summary>
public sealed class UIDeploymentTesselItem : ZTesselItem<ZDeploymentGridItemData>
{
    [FromTemplate] private readonly UIDeploymentPrefab _Deployment = null!;

    public UIDeploymentPrefab Card => _Deployment;

    protected override void Show(ZDeploymentGridItemData item) => _Deployment.Assign(item);
}
