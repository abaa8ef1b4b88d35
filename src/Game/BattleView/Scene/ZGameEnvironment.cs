using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The root of an environment's template: how a stage is seen, with its light and what floats between aircraft and ground.</summary>
public sealed class ZGameEnvironment : Component
{
    /// <summary>Stands below it, to be copied. The light is the camera's.</summary>
    [FromTemplate]
    public Engine.Camera Camera { get; set; } = null!;

    [FromTemplate(Optional = true)]
    public ZCloudBehaviour? Cloud { get; set; }
}
