using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Root of an environment's template: camera, light, and the clouds and weather between aircraft and ground.</summary>
public sealed class ZGameEnvironment : Component
{
    /// <summary>The camera, with the light. The battle uses a copy of it.</summary>
    [FromTemplate]
    public Engine.Camera Camera { get; set; } = null!;

    [FromTemplate(Optional = true)]
    public ZCloudBehaviour? Cloud { get; set; }
}
