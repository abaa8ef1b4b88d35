/*
 * Drives the lamps from two clocks that Update advances: _age since Assign and _ending since
 * Complete. Show scales the radii and alphas that OnCreated stored, not the current ones, so
 * repeated frames and reuse from the pool don't add up.
 */
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Lamps that light up when a buff comes, breathe while it lasts and die away with it.</summary>
public sealed class BuffGlow : BuffPlayable, IUpdated
{
    private const float InSeconds = 0.2f;
    private const float OutSeconds = 0.3f;
    private const float Breath = 0.12f;

    private (float Radius, float Alpha)[] _full = [];
    private List<Particles> _particles = [];
    private float _age;
    private float _ending;

    [FromTemplate]
    public Lamp[] Lamps { get; set; } = [];

    /// <summary>Sound that plays when the buff begins.</summary>
    public string Sound { get; set; } = "";

    public override void Assign(BuffBehaviour buff)
    {
        _age = _ending = 0;
        if (Sound.Length > 0)
            buff.Entity!.WorldBehaviour.Sounds.Play(Sound, 0.8f, 0.3f);
        Show();
    }

    public override float Complete(BuffBehaviour buff)
    {
        // Zero means not ending, so the smallest positive number starts the clock in Update
        // without a visible jump.
        _ending = float.Epsilon;
        foreach (Particles particles in _particles)
            particles.Stop();
        // BuffBehaviour waits at least this long before pooling the visual, so the fade can
        // finish.
        return OutSeconds;
    }

    public void Update()
    {
        _age += Time.Delta;
        if (_ending > 0)
            _ending += Time.Delta;
        Show();
    }

    protected override void OnCreated()
    {
        _full = [.. Lamps.Select(lamp => (lamp.Radius, lamp.Colour.A))];
        _particles = Object.AllBelow<Particles>();
    }

    private void Show()
    {
        float come = Ease.OutBack.At(_age / InSeconds), gone = MathF.Min(_ending / OutSeconds, 1);
        // Breathing swings between 0.76 and 1: 1 - 0.12 ± 0.12.
        float strength = MathF.Min(_age / InSeconds, 1) * (1 - gone) * (1 - Breath + Breath * MathF.Sin(_age * 5));
        for (int i = 0; i < Lamps.Length; i++)
        {
            // The radius grows while the light fades: with come at 1, from 1 to 1.35 times the
            // full one.
            Lamps[i].Radius = _full[i].Radius * (0.6f + 0.4f * come + 0.35f * gone);
            Lamps[i].Colour = Lamps[i].Colour.WithAlpha(_full[i].Alpha * strength);
        }
    }
}
