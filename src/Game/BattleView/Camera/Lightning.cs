using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Dry lightning: now and then the ground lights up for a moment, twice.</summary>
public sealed class Lightning : Component, IUpdated
{
    private Scatter _random = new(11);
    private Light _dark = null!;
    private Engine.Camera _camera = null!;
    private float _next = 4;

    [FromTemplate]
    public Light Flash { get; set; } = null!;

    /// <summary>Seconds from one flash to the next, roughly.</summary>
    public float Seconds { get; set; } = 8;

    public void Update()
    {
        _next -= Time.Delta;
        _camera.Light = _next is > 0.16f or (> 0.06f and < 0.11f) ? _dark : Flash;
        if (_next <= 0)
            _next = Seconds * _random.Between(0.5f, 1.5f);
    }

    protected override void OnCreated()
    {
        _camera = Get<Engine.Camera>()!;
        _dark = _camera.Light;
    }
}
