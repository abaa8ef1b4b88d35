/*
 * Shows one of several tab objects, picked by combining a mission's state with whether its page is
 * selected. The window calls Assign for each loaded mission whenever it refreshes.
 */
using Zentor.Engine;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The tab of a dispatch mission, with its state.</summary>
public sealed class UIDeploymentTabsStatus : Component
{
    public enum DeploymentTabsStatus
    {
        STABDBY_SELECTED = 0,
        STABDBY_UNSELECTED = 1,
        COUNT_DOWN_SELECTED = 2,
        COUNT_DOWN_UNSELECTED = 3,
        CAN_REPORT_SELECTED = 4,
        CAN_REPORT_UNSELECTED = 5,
        MAX = 6,
    }

    [FromTemplate] private readonly UIButton _btn = null!;

    /// <summary>One object for each state.</summary>
    [FromTemplate] private readonly SceneObject[] _GameObjectTabs = null!;

    public UIButton Btn => _btn;

    public DeploymentTabsStatus Status { get; private set; } = DeploymentTabsStatus.STABDBY_UNSELECTED;

    public void Assign(eDispatchStatus state, bool selected)
    {
        // Each state owns two neighbouring values, selected first: state 1 unselected gives 1 * 2
        // + 1 = 3. A state from Max upwards keeps the previous Status.
        if (state < eDispatchStatus.eDispatchStatus_Max)
            Status = (DeploymentTabsStatus)((int)state * 2 + (selected ? 0 : 1));
        for (int i = 0; i < _GameObjectTabs.Length; i++)
            _GameObjectTabs[i].SetActive(i == (int)Status);
    }
}
