using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// Smoke on a large enemy: one more place smokes for each quarter of the hit points that it has lost. A boss changes its attacks at the
/// same moments, so an explosion marks them.
/// </summary>
public sealed class Wounds : Component, IUpdated
{
    private const int Quarters = 4;
    private const float SmokeSeconds = 0.09f;

    private static readonly Colour _ring = Colour.Parse("#FFB070");

    private readonly Vector3[] _places = new Vector3[Quarters - 1];
    private Scatter _random = new(9);
    private ZEntityBehaviour? _owner;
    private int _left = Quarters;
    private float _due;

    /// <summary>Roughly half the enemy's width.</summary>
    public float Size { get; set; } = 1;

    public void Update()
    {
        _owner ??= Object.GetInParents<ZEntityBehaviour>();
        if (_owner?.Entity is not { IsDeadOrWillDispose: false, Attributes: { } attributes } entity || attributes.HP.Max <= Fixed64.Zero)
            return;
        int left = Math.Clamp((int)MathF.Ceiling((float)(attributes.HP.Value / attributes.HP.Max) * Quarters), 1, Quarters);
        ZWorldBehaviour world = _owner.WorldBehaviour;
        if (left < _left && entity.Tags.Any(ZTags.BOSS))
            Tell(world, Transform.ToWorld(_places[Quarters - _left]));
        _left = left;

        // The first lost quarter doesn't smoke yet.
        for (_due += Time.Delta; _due >= SmokeSeconds; _due -= SmokeSeconds)
            for (int i = 1; i < Quarters - left; i++)
                world.Blasts.Smoke(Transform.ToWorld(_places[i]), Size * _random.Between(0.2f, 0.34f), 0.7f);
    }

    protected override void OnEnabled()
    {
        _left = Quarters;
        for (int i = 0; i < _places.Length; i++)
            _places[i] = new Vector3((i % 2 * 2 - 1) * _random.Between(0.15f, 0.5f), 0.7f, _random.Between(-0.35f, 0.25f)) * Size;
    }

    private void Tell(ZWorldBehaviour world, Vector3 at)
    {
        world.Blasts.Explode(at, Size * 0.6f, 0.8f);
        world.Blasts.Ring(at, Size * 3, _ring, 0.6f);
        world.Sounds.Play("explosion-medium");
        world.VibrateBehaviour?.Shake(0.4f, 0.3f);
    }
}
