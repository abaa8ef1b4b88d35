using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Turns the turrets of a model towards the player. Decoration only: the battle decides where shots fly.</summary>
public sealed class TurretAim : Component, IUpdated
{
    private ZEntityBehaviour? _owner;
    private float _speed;

    [FromTemplate]
    public ModelVisual Target { get; set; } = null!;

    public float SmoothTime { get; set; } = 0.5f;

    public void Update()
    {
        if ((_owner ??= Object.GetInParents<ZEntityBehaviour>())?.WorldBehaviour.MainEntity?.Behaviour
            is not ZEntityBehaviour { IsAlive: true } player)
        {
            return;
        }

        Vector3 way = player.Transform.Position - Transform.Position, ahead = Transform.Ahead;
        float wanted = (MathF.Atan2(way.X, way.Z) - MathF.Atan2(ahead.X, ahead.Z)) * 180 / MathF.PI;
        wanted = Target.Aim + MathF.IEEERemainder(wanted - Target.Aim, 360); // the shorter way round
        Target.Aim = Motion.SmoothDamp(Target.Aim, wanted, ref _speed, SmoothTime, Time.Delta);
    }
}
