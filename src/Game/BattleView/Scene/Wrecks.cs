/*
 * Takes over the pose and paint of a model that was shot down and carries on its fall without the
 * entity. Add fills the next slot, Update moves each wreck on through Fall, which sends smoke,
 * blasts, sounds and a splash to the scene, and Draw only reads the stored state. The slots below
 * _count are the live ones, in no lasting order. A wreck whose way is Whole outlasts its fall:
 * Swim then carries it with the ground until it is behind the picture.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// Wrecks of what was shot down: they burn, roll over and fall behind, while the entity's visual is already used again. All are kept in one
/// array, so they make no garbage.
/// </summary>
public sealed class Wrecks : Visual, IUpdated
{
    private const int Most = 24;
    private const float SmokeSeconds = 0.045f;
    private const float Behind = -16;

    private static readonly Colour _wave = Colour.Parse("#FFD98A");
    private static readonly Vector3 _heat = new(0.5f, 0.3f, 0.16f);

    /// <summary>
    /// Age counts the seconds of the fall and stands still after it; Smoke and Fire hold the time
    /// since the last puff and the last small blast.
    /// </summary>
    private record struct Wreck(ZEntityBehaviourFall.Way Way, Model Model, Vector4[] Palette, Vector3 At,
        Quaternion Facing, Vector3 Scale, Vector3 Spin, float Age = 0, float Smoke = 0, float Fire = 0);

    private readonly Wreck[] _wrecks = new Wreck[Most];
    private Scatter _random = new(5);
    private int _count;
    /// <summary>
    /// Velocity of the ground, shared by Fall and Swim; without a tile map it keeps its last value.
    /// </summary>
    private Vector3 _ground;
    private ZWorldBehaviour _scene = null!;

    /// <summary>Speed at which the battle leaves the wrecks behind, in units a second.</summary>
    [FromTemplate]
    public Vector3 Drift { get; set; }

    /// <param name="body">The entity's model, whose place and paint the wreck takes over.</param>
    public void Add(in ZEntityBehaviourFall.Way way, ModelVisual body)
    {
        // When all 24 slots are taken, a further wreck is left out instead of replacing an older
        // one.
        if (_count == Most || body.Model is not { } model)
            return;
        Matrix4x4 place = body.Transform.LocalToWorld;
        if (!Matrix4x4.Decompose(place, out Vector3 scale, out Quaternion facing, out Vector3 at))
            return;
        float side = _random.Next() < 0.5f ? -1 : 1;
        _wrecks[_count++] = new Wreck(way, model,
            way.Whole ? model.Skin(body.Skin).Palette : model.Skin(body.Skin).Burnt, at, facing, scale,
            new Vector3(way.Pitch * _random.Between(0.6f, 1.2f), 0, way.Roll * side * _random.Between(0.7f, 1.2f)) * (MathF.PI / 180));
    }

    public void Update()
    {
        if (_count == 0)
            return;
        // Wrecks that lie on the ground move exactly with it.
        if (_scene.World is { TileMap: { } tiles } world)
            _ground = -Vector3.UnitZ * (float)tiles.GetCurrentMoveSpeed(world) * _scene.TileMapManager.Transform.Parent!.LocalScale.Z;
        for (int i = 0; i < _count; i++)
        {
            ref Wreck wreck = ref _wrecks[i];
            // The last wreck fills the gap, and i steps back so that it gets its turn too: if slot
            // 0 of 3 ends, wreck 2 moves there and is updated next.
            if (!Fall(ref wreck))
                _wrecks[i--] = _wrecks[--_count];
        }
    }

    protected override void OnCreated() => _scene = Object.GetInParents<ZWorldBehaviour>()!;

    protected override void Draw(View view)
    {
        for (int i = 0; i < _count; i++)
        {
            ref readonly Wreck wreck = ref _wrecks[i];
            float age = wreck.Age / wreck.Way.Seconds;
            // Grows with the square of time: halfway through the fall it is a quarter of Spin
            // times Seconds.
            Vector3 turn = wreck.Spin * wreck.Age * age;
            Matrix4x4 place = Matrix4x4.CreateScale(wreck.Scale)
                * Matrix4x4.CreateFromQuaternion(wreck.Facing * Angles.Turned(turn))
                * Matrix4x4.CreateTranslation(wreck.At);
            IReadOnlyList<ModelPiece> pieces = wreck.Model.Pieces;
            for (int p = 0; p < pieces.Count; p++)
                if (pieces[p].Moves != "gear")
                    view.Meshes.Add(new MeshItem(pieces[p].Mesh, Matrix4x4.CreateTranslation(pieces[p].Pivot) * place,
                        wreck.Palette, null, 1, _heat * MathF.Max(0, 1 - age * 4), true, wreck.Model.Look));
        }
    }

    /// <returns>False when the wreck is gone.</returns>
    private bool Fall(ref Wreck wreck)
    {
        ZEntityBehaviourFall.Way way = wreck.Way;
        float delta = Time.Delta, size = way.Size;
        // Tested before Age grows, so the impact below happens once, in the frame that ends the
        // fall.
        if (way.Whole && wreck.Age >= way.Seconds)
            return Swim(ref wreck, delta);
        wreck.Age += delta;
        float age = wreck.Age / way.Seconds;
        Vector3 left = way.Rests ? _ground : Drift * way.Behind * MathF.Min(1, 0.3f + age);
        // The sinking speeds up evenly and adds up to about Depth: with Depth 4 and 2 seconds it
        // ends at 4 units a second.
        wreck.At += (left - Vector3.UnitY * 2 * way.Depth * age / way.Seconds) * delta;

        float smokeSeconds = way.Rests ? SmokeSeconds * 3 : SmokeSeconds;
        // A long frame makes several puffs and keeps the rest: 0.1 seconds give two and carry over
        // 0.01.
        for (wreck.Smoke += way.Whole ? 0 : delta; wreck.Smoke >= smokeSeconds; wreck.Smoke -= smokeSeconds)
            _scene.Blasts.Smoke(wreck.At + Within(size * 0.3f), size * _random.Between(0.3f, 0.55f));
        if (way.Fires > 0)
        {
            // Spreads the blasts over the fall: 4 fires in 2 seconds are 0.5 apart.
            float gap = way.Seconds / way.Fires;
            for (wreck.Fire += delta; wreck.Fire >= gap; wreck.Fire -= gap)
            {
                _scene.Blasts.Explode(wreck.At + Within(size * 0.9f) + Vector3.UnitY, size * _random.Between(0.25f, 0.5f), 0.6f);
                _scene.Sounds.Play("explosion-small", 0.7f, 0.1f);
            }
        }

        if (age < 1)
            return true;
        if (way.Blast > 0)
            _scene.Blasts.Explode(wreck.At, way.Blast, 0.7f + 0.2f * way.Blast);
        _scene.Splashes.Add(wreck.At, way.Size);
        if (way.Last)
            ShakeAll(wreck.At, way.Blast);
        else if (way.Whole)
            _scene.Sweep(wreck.At);
        // Only a whole wreck keeps its slot, for Swim.
        return way.Whole;
    }

    /// <returns>False when the ground has carried it out of the picture.</returns>
    private bool Swim(ref Wreck wreck, float delta)
    {
        wreck.At += _ground * delta;
        return wreck.At.Z > Behind;
    }

    private void ShakeAll(Vector3 at, float size)
    {
        _scene.Blasts.Light(at, size * 2.2f, _wave.Faded(0.7f), 0.18f);
        _scene.Blasts.Ring(at, size * 3.5f, _wave.Faded(0.6f), 0.8f);
        _scene.Sounds.Play("explosion-large");
        _scene.VibrateBehaviour?.Shake(1, 0.6f);
        _scene.Sweep(at);
    }

    private Vector3 Within(float reach) => new(_random.Between(-reach, reach), 0, _random.Between(-reach, reach));
}
