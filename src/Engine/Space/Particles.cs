using System.Numerics;

namespace Zentor.Engine;

/// <summary>Soft points of light or smoke that leave the object, drift and fade.</summary>
public sealed class Particles : Visual, IUpdated
{
    private record struct Grain(Vector3 At, Vector3 Speed, float Age, float Lifetime, float Size);

    private Grain[] _grains = [];
    private int _count;
    private float _due;
    private float _time;
    private Scatter _random = new(1);

    /// <summary>Most particles at once.</summary>
    public int Limit { get; set; } = 64;

    /// <summary>Particles made each second.</summary>
    public float Rate { get; set; } = 20;

    /// <summary>Seconds for which particles are made after <see cref="Play"/>; 0 for ever.</summary>
    public float Duration { get; set; }

    public bool PlaysAtOnce { get; set; } = true;

    public float Lifetime { get; set; } = 1;

    /// <summary>Units a second along the object's way ahead.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Degrees by which they may stray from it; 180 for all ways.</summary>
    public float Spread { get; set; } = 20;

    public Vector3 Gravity { get; set; }

    /// <summary>Size of the box in which particles begin.</summary>
    public Vector3 Box { get; set; }

    public float SizeFrom { get; set; } = 0.1f;

    public float SizeTo { get; set; } = 0.1f;

    /// <summary>Factor for the size of particles made from now on.</summary>
    public float StartSize { get; set; } = 1;

    /// <summary>Draws each particle as a line, as long as its way in this many seconds (rain); 0 for round ones.</summary>
    public float Streak { get; set; }

    public Colour ColourFrom { get; set; } = Colour.White;

    public Colour ColourTo { get; set; } = Colour.Clear;

    public GlowShape Shape { get; set; }

    /// <summary>They move with the object instead of staying behind.</summary>
    public bool Follows { get; set; }

    /// <summary>Speed of the particles' time; 1 is normal.</summary>
    public float Pace { get; set; } = 1;

    public bool IsPlaying { get; private set; }

    /// <summary>Some still live, or more will come.</summary>
    public bool IsAlive => IsPlaying || _count > 0;

    public void Play()
    {
        IsPlaying = true;
        _time = _due = 0;
    }

    /// <summary>Makes no more particles; the present ones live to their end.</summary>
    public void Stop() => IsPlaying = false;

    public void Emit(int count)
    {
        if (_grains.Length < Limit)
            Array.Resize(ref _grains, Limit);
        Quaternion rotation = Follows ? Quaternion.Identity : Transform.Rotation;
        for (int i = 0; i < count && _count < Limit; i++)
        {
            float stray = Spread * MathF.PI / 180 * MathF.Sqrt(_random.Next()), round = _random.Between(0, MathF.Tau);
            var way = new Vector3(MathF.Sin(stray) * MathF.Cos(round), MathF.Sin(stray) * MathF.Sin(round), MathF.Cos(stray));
            Vector3 at = Box * new Vector3(_random.Between(-0.5f, 0.5f), _random.Between(-0.5f, 0.5f), _random.Between(-0.5f, 0.5f));
            _grains[_count++] = new Grain(Follows ? at : Transform.ToWorld(at),
                Vector3.Transform(way, rotation) * Speed * _random.Between(0.7f, 1.3f),
                0, Lifetime * _random.Between(0.7f, 1.3f), StartSize * _random.Between(0.7f, 1.3f));
        }
    }

    public void Update()
    {
        float delta = Time.Delta * Pace;
        if (IsPlaying)
        {
            _time += delta;
            _due += Rate * delta;
            Emit((int)_due);
            _due -= (int)_due;
            if (Duration > 0 && _time >= Duration)
                IsPlaying = false;
        }

        for (int i = 0; i < _count; i++)
        {
            ref Grain grain = ref _grains[i];
            grain.Age += delta;
            grain.Speed += Gravity * delta;
            grain.At += grain.Speed * delta;
            if (grain.Age >= grain.Lifetime)
                _grains[i--] = _grains[--_count];
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (PlaysAtOnce)
            Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _count = 0;
    }

    protected internal override void Draw(View view)
    {
        Matrix4x4 place = Follows ? Transform.LocalToWorld : Matrix4x4.Identity;
        for (int i = 0; i < _count; i++)
        {
            ref readonly Grain grain = ref _grains[i];
            float age = grain.Age / grain.Lifetime;
            Vector3 at = Vector3.Transform(grain.At, place);
            float size = float.Lerp(SizeFrom, SizeTo, age) * grain.Size;
            Colour colour = Colour.Mix(ColourFrom, ColourTo, age);
            if (Streak > 0)
                view.Streak(at - grain.Speed * Streak, at, size, colour);
            else
                view.Disc(at, size, colour, Shape);
        }
    }
}
