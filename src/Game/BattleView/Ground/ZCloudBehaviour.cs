using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// Clouds and dust between the aircraft and the ground. They scroll with the ground, a little faster because they are nearer.
/// </summary>
public sealed class ZCloudBehaviour : Component
{
    private const float Slowest = 0.1f;

    private float _way;

    public Particles[] Particles { get; set; } = [];

    /// <summary>Two equal layers, one behind the other, that take turns.</summary>
    public SceneObject[] Layers { get; set; } = [];

    public float LayerLength { get; set; } = 48;

    /// <summary>Units a second at the stage's lowest speed.</summary>
    public float Speed { get; set; } = 4;

    public void Evaluate(ZWorld world)
    {
        float lowest = world.Stage!.MapSpd.Min;
        float pace = MathF.Max(Slowest, lowest <= 0 ? 0 : (float)world.TileMap!.GetCurrentMoveSpeed(world) / lowest);
        foreach (Particles particles in Particles)
            particles.Pace = pace;
        if (Layers.Length == 0)
            return;
        _way = (_way + pace * Speed * Time.Delta) % (LayerLength * Layers.Length);
        for (int i = 0; i < Layers.Length; i++)
        {
            float at = i * LayerLength - _way;
            if (at < -LayerLength)
                at += LayerLength * Layers.Length;
            Layers[i].Transform.LocalPosition = Layers[i].Transform.LocalPosition with { Z = at };
        }
    }
}
