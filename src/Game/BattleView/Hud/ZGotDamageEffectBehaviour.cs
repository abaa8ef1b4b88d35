using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Lets a model that was hit glow for a moment.</summary>
public sealed class ZGotDamageEffectBehaviour : Component, IUpdated
{
    private float _left;
    private float _span;

    [FromTemplate]
    public ModelVisual Target { get; set; } = null!;

    /// <summary>How bright: 1 is white-hot.</summary>
    public float Strength { get; set; } = 0.75f;

    /// <summary>A glow that is still there goes on as it is: under steady fire a model would be white all the time.</summary>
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
        Target.Flash = Strength * share * share;
    }

    protected override void OnDisabled()
    {
        _left = 0;
        Target.Flash = 0;
    }
}
