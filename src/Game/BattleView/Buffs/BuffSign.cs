using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Warns of a great attack: a ring closes in on the enemy that prepares it, and flares when the attack begins.</summary>
public sealed class BuffSign : BuffPlayable, IUpdated
{
    private const float OutSeconds = 0.15f;

    private float _radius;
    private float _alpha;
    private float _age;
    private float _ending;

    [FromTemplate]
    public Lamp Ring { get; set; } = null!;

    /// <summary>Stands beside the ring, because a ring alone could be a shield.</summary>
    [FromTemplate]
    public Lamp Mark { get; set; } = null!;

    /// <summary>Seconds that the buff lasts.</summary>
    public float Seconds { get; set; } = 0.75f;

    /// <summary>Radius at which the ring begins, as a multiple of the one at which it ends.</summary>
    public float From { get; set; } = 2.6f;

    public string Sound { get; set; } = "";

    public override void Assign(BuffBehaviour buff)
    {
        _age = _ending = 0;
        buff.Entity!.WorldBehaviour.Sounds.Play(Sound, 0.8f, 0.3f);
        Show();
    }

    public override float Complete(BuffBehaviour buff)
    {
        _ending = float.Epsilon;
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
        _radius = Ring.Radius;
        _alpha = Ring.Colour.A;
    }

    private void Show()
    {
        float come = MathF.Min(_age / Seconds, 1), gone = MathF.Min(_ending / OutSeconds, 1);
        Ring.Radius = _radius * (float.Lerp(From, 1, come * come) + 0.5f * gone);
        Ring.Colour = Ring.Colour.WithAlpha(_alpha * (0.35f + 0.65f * come) * (1 - gone));
        Mark.Colour = Mark.Colour.WithAlpha(_alpha * (1 - gone));
    }
}
