using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>What surrounds the modules: their place, the loading cover, the progress of a long task.</summary>
public sealed class ZModulePanel : Component
{
    [FromTemplate] public readonly TweenPanel m_LoadingPanel = null!;
    [FromTemplate] public readonly SceneObject m_ModulesViewport = null!;
    [FromTemplate] public readonly ZModuleProgressBehaviour m_ProgressPanel = null!;

    /// <summary>Gives way to the progress.</summary>
    [FromTemplate] public readonly UIRandomLoadingTips m_Tips = null!;
}
