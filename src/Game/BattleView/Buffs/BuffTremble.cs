using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Lets the light of a shot that waits in the air shake, harder and harder until the shot starts.</summary>
public sealed class BuffTremble : BuffPlayable, IUpdated
{
    private const float Shake = 0.07f;

    private float _age;

    [FromTemplate]
    public Lamp Light { get; set; } = null!;

    /// <summary>Seconds that the buff lasts.</summary>
    public float Seconds { get; set; } = 0.9f;

    public override void Assign(BuffBehaviour buff) => _age = 0;

    public override float Complete(BuffBehaviour buff) => 0;

    public void Update()
    {
        _age += Time.Delta;
        float reach = Shake * MathF.Min(_age / Seconds, 1);
        Light.Transform.LocalPosition = new Vector3(reach * MathF.Sin(_age * 71), 0.02f, reach * MathF.Cos(_age * 53));
    }
}
