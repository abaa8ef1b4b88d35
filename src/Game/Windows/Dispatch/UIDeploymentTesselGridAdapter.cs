/*
 * Binds the dispatch missions to a paged grid: each page hands its mission to the letter it
 * contains, and Card lets the window reach that letter for animations.
 */
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The dispatch missions as pages.</summary>
public sealed class UIDeploymentTesselGridAdapter : ZTesselGridAdapter<ZDeploymentGridItemData, UIDeploymentTesselItem>;

/// <summary>A page.</summary>
public sealed class UIDeploymentTesselItem : ZTesselItem<ZDeploymentGridItemData>
{
    [FromTemplate] private readonly UIDeploymentPrefab _Deployment = null!;

    public UIDeploymentPrefab Card => _Deployment;

    protected override void Show(ZDeploymentGridItemData item) => _Deployment.Assign(item);
}
