using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Lets a model glow for a moment after a hit.</summary>
public sealed class ZGotDamageEffectBehaviour : Component, IUpdated
{
    private float _left;
    private float _span;

    [FromTemplate]
    public ModelVisual Target { get; set; } = null!;

    /// <summary>Colour of the glow. Its alpha counts like the strength.</summary>
    public Colour TweenColor { get; set; } = Colour.Parse("#FF9C54");

    /// <summary>Brightness of the glow.</summary>
    public float Strength { get; set; } = 0.75f;

    /// <summary>
    /// Starts the glow. One that isn't over isn't started again, or a model under steady fire would be white all the time.
    /// </summary>
    public void Assign(float span)
    {
        if (_left <= 0)
            _left = _span = span;
    }

    public void Update()
    {
        if (_left <= 0)
            return;
        _left -= Time.Delta;
        float share = MathF.Max(_left, 0) / _span;
        Target.Flash = TweenColor.Vector.AsVector3() * (TweenColor.A * Strength * share * share);
    }

    protected override void OnDisabled()
    {
        _left = 0;
        Target.Flash = default;
    }
}
