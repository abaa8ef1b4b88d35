using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Wind that pushes the steered aircraft aside. The player sees and hears it before it pushes.</summary>
public sealed class BuffGust : BuffPlayable, IUpdated
{
    private const float UsualWarning = 0.7f;
    private const float RiseSeconds = 0.55f;
    private const float FallSeconds = 0.7f;

    private ZEntityBehaviour? _aircraft;
    private float _start;

    [FromTemplate]
    public Particles Air { get; set; } = null!;

    /// <summary>How far it pushes the aircraft, in units of the battle.</summary>
    public Vector2 Way { get; set; } = new(1.4f, 0);

    /// <summary>Seconds that the buff lasts.</summary>
    public float Seconds { get; set; } = 2.8f;

    /// <summary>Seconds from the moment when it is seen to the first push.</summary>
    public float Warns { get; set; } = UsualWarning;

    public string Sound { get; set; } = "";

    public override void Assign(BuffBehaviour buff)
    {
        _aircraft = buff.Entity!;
        _start = _aircraft.WorldBehaviour.GameTimer.Now;
        _aircraft.WorldBehaviour.Sounds.Play(Sound, 0.9f, 0.5f);
        Air.Play();
    }

    public override float Complete(BuffBehaviour buff)
    {
        Push(0);
        _aircraft = null;
        Air.Stop();
        return Air.Lifetime;
    }

    public void Update()
    {
        if (_aircraft == null)
            return;
        Push(StrengthAt(_aircraft.WorldBehaviour.GameTimer.Now - _start, Seconds, Warns));
    }

    /// <summary>Strength of the push, from 0 to 1.</summary>
    /// <param name="age">Seconds since it was first seen.</param>
    public static float StrengthAt(float age, float seconds, float warns = UsualWarning) =>
        Ease.InOutQuad.At(Math.Clamp((age - warns) / RiseSeconds, 0, 1))
        * Ease.InOutQuad.At(Math.Clamp((seconds - age) / FallSeconds, 0, 1));

    /// <summary>Ends the push also when the aircraft is gone before the buff is over.</summary>
    protected override void OnDisabled()
    {
        Push(0);
        _aircraft = null;
    }

    private void Push(float strength)
    {
        if (_aircraft.OrNone()?.WorldBehaviour.MoveBehaviour is { } steering)
            steering.Push = Way * strength;
    }
}
