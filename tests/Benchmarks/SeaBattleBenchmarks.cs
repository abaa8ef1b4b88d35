/*
 * Measures one window step over a fixed battle scene, repeated for three qualities. Open creates
 * the loop, the window and the content before the scene, whose OnCreated looks up models, and
 * plays sixty frames before measuring starts. SeaBattle places its parts through Put and Shoot and
 * enters whatever flies in _moving. Update then scrolls the sea and sends the entries of _moving
 * back at their limits, so shots and missiles don't run out however many frames are run.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Play;

namespace Zentor.Benchmarks;

/// <summary>A frame of a busy sea battle. Needs a display, and runs in one process: … --filter "*Sea*" -i</summary>
public class SeaBattleBenchmarks
{
    private GameLoop _loop = null!;
    private DesktopWindow _window = null!;
    private LocalContent _content = null!;

    [Params(Quality.Low, Quality.Medium, Quality.High)]
    public Quality Quality { get; set; }

    [GlobalSetup]
    public void Open()
    {
        _loop = new GameLoop();
        _window = new DesktopWindow("Zentor", 450, 800);
        _content = new LocalContent();
        Graphics.Quality = Quality; // after opening the window, which sets the quality itself
        SceneObject.Create("Battle").Add<SeaBattle>();
        // One second of play at 1/60 s a step, so the first frames and their one-off work stay out
        // of the measurement.
        for (int i = 0; i < 60; i++)
            Picture();
    }

    [GlobalCleanup]
    public void Close()
    {
        _loop.Dispose();
        _content.Dispose();
        _window.Dispose();
    }

    [Benchmark]
    public void Picture() => _window.Step(_loop, 1 / 60.0);
}

/// <summary>A busy moment of a battle over the sea, built as the game builds its own.</summary>
public sealed class SeaBattle : Component, IUpdated
{
    private static readonly Colour _cyan = Colour.Parse("#35C8F0"), _red = Colour.Parse("#FF4B3A"), _ember = Colour.Parse("#FF5A22");
    /// <summary>
    /// From and To are the limits on Z between which a node travels; Update puts it back at the
    /// opposite one when it passes either.
    /// </summary>
    private readonly List<(SceneObject Node, Vector3 Speed, float From, float To)> _moving = [];
    private readonly List<SceneObject> _tiles = [];
    private Blasts _blasts = null!;
    /// <summary>
    /// Length of a sea tile along Z, taken from the model itself; it sets the distance between the
    /// two tiles and how far one jumps in Update.
    /// </summary>
    private float _tile;
    private float _due;
    private int _next;

    protected override void OnCreated()
    {
        SceneObject eye = SceneObject.Create("Camera", Object);
        eye.Transform.Position = new Vector3(0, 22, -9.5f);
        eye.Add<Camera>().LookAt(new Vector3(0, 0, 1.2f));
        _blasts = SceneObject.Create("Blasts", Object).Add<Blasts>();

        _tile = Find("terrain/sea").Look.TileLength;
        for (int i = 0; i < 2; i++)
        {
            // The tiles start at Z -8 and _tile - 8, so the second begins one length after the
            // first. The clouds hang on the tile and scroll with it.
            SceneObject tile = Put("terrain/sea", new Vector3(0, -7, i * _tile - 8));
            _tiles.Add(tile);
            SceneObject sky = SceneObject.Create("clouds", tile);
            sky.Add<ModelVisual>().Model = Find("clouds/evening");
        }

        Put("enemies/keelhaul", new Vector3(2.1f, -6.98f, 8.4f), 196).Get<ModelVisual>()!.Aim = -150;
        foreach ((string name, Vector3 at, float bank) in new[]
        {
            ("corvid", new Vector3(0.35f, 0, -4), -5f),
            ("needletail", new Vector3(-1.8f, 0, -5.35f), -8),
            ("anvil", new Vector3(2.6f, 0, -5.35f), -4),
        })
        {
            Put("aircraft/" + name, at, 0, bank).Add<Flames>();
            // Twelve bolts in six pairs: i % 2 puts them 0.16 to the left or right, and the
            // whole-number i / 2 puts the pairs 2.3 apart, from 1.1 to 12.6 ahead of the aircraft.
            for (int i = 0; i < 12; i++)
                Shoot(ShotKind.Bolt, at + new Vector3(i % 2 * 0.32f - 0.16f, 0, 1.1f + i / 2 * 2.3f),
                    new Vector3(0, 0, 12), _cyan, at.Z + 1, 12);
        }

        foreach ((string name, Vector3 at, float heading, float bank) in new[]
        {
            ("midge", new Vector3(-3.4f, 0, 4), 160f, 18f), ("midge", new(-2.45f, 0, 3), 168, 12), ("midge", new(-1.35f, 0, 3.9f), 176, 6),
            ("barb", new(2.9f, 0, 3.4f), 192, -16), ("barb", new(-4, 0, 8.6f), 170, 14),
            ("cudgel", new(0.2f, 0, 9.6f), 180, 0), ("hornbeak", new(4.5f, 0, 8), 188, 0),
        })
        {
            Flames flames = Put("enemies/" + name, at, heading, bank).Add<Flames>();
            flames.Colour = _ember;
            flames.Thrust = 0.6f;
            for (int i = 0; i < 9; i++)
            {
                // Nine orbs fan out in steps of 12 degrees, from 48 below the heading to 48 above
                // it. A heading of 180 gives the middle orb the way (0, 0, -1), towards the
                // player's aircraft.
                float angle = (heading + (i - 4) * 12) * MathF.PI / 180;
                var way = new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle));
                // i % 3 starts the orbs 1.8, 3.3 or 4.8 from the enemy, so they don't form a
                // single ring.
                Shoot(ShotKind.Orb, at + way * (1.8f + i % 3 * 1.5f), way * 2, _red, -9, 14);
            }
        }

        foreach ((float x, float z) in new[] { (-2.4f, 1.1f), (3.4f, 0.3f) })
        {
            SceneObject missile = Put("things/missile", new Vector3(x, 0, z));
            missile.Transform.LocalScale = new Vector3(1.7f);
            missile.Add<Trail>();
            _moving.Add((missile, new Vector3(0.3f, 0, 7), -5, 12));
        }
    }

    public void Update()
    {
        foreach (SceneObject tile in _tiles)
        {
            Vector3 at = tile.Transform.LocalPosition - new Vector3(0, 0, Time.Delta);
            // The jump is added to the position, not set, so the two tiles stay exactly one length
            // apart. With a length of 10, a tile that passes -21 goes on just before -1.
            tile.Transform.LocalPosition = at.Z < -11 - _tile ? at + new Vector3(0, 0, _tile * 2) : at;
        }

        for (int i = 0; i < _moving.Count; i++)
        {
            (SceneObject node, Vector3 speed, float from, float to) = _moving[i];
            Vector3 at = node.Transform.LocalPosition + speed * Time.Delta;
            // The direction decides where a node starts again: a bolt flying up returns to From,
            // an orb flying down returns to To.
            if (at.Z > to || at.Z < from)
                at.Z = speed.Z > 0 ? from : to;
            node.Transform.LocalPosition = at;
        }

        // _due starts at zero, so the first update already explodes something; after that 0.3 s
        // pass between bursts.
        _due -= Time.Delta;
        if (_due > 0)
            return;
        _due = 0.3f;
        _next++;
        // Place and size follow from the counter alone, so every run shows the same bursts: X
        // within 3 of the middle, Z from 2.4 to 8.4, and the last number in turn 0.95, 1.2 and
        // 0.7.
        _blasts.Explode(new Vector3(MathF.Sin(_next * 2.4f) * 3, 0, 5.4f + MathF.Cos(_next * 1.7f) * 3), 0.7f + _next % 3 * 0.25f);
        _blasts.Hit(new Vector3(-2.45f, 0.2f, 2.7f));
    }

    /// <summary>
    /// Throws with the model's name, so a missing one doesn't reach a ModelVisual as null.
    /// </summary>
    private static Model Find(string name) => Assets.Find<Model>(name) ?? throw new InvalidOperationException($"no model {name}");

    /// <summary>
    /// Heading turns about Y and bank about Z, both in degrees. The node becomes a child of the
    /// battle's own object.
    /// </summary>
    private SceneObject Put(string model, Vector3 at, float heading = 0, float bank = 0)
    {
        SceneObject node = SceneObject.Create(model, Object);
        node.Transform.LocalPosition = at;
        node.Transform.LocalAngles = new Vector3(0, heading, bank);
        node.Add<ModelVisual>().Model = Find(model);
        return node;
    }

    /// <summary>
    /// Besides making the shot, enters it in _moving; without that entry Update would leave it
    /// standing still.
    /// </summary>
    private void Shoot(ShotKind kind, Vector3 at, Vector3 speed, Colour colour, float from, float to)
    {
        SceneObject node = SceneObject.Create("shot", Object);
        node.Transform.LocalPosition = at;
        Shot shot = node.Add<Shot>();
        shot.Kind = kind;
        shot.Colour = colour;
        shot.Length = kind == ShotKind.Orb ? 0.1f : 0.75f;
        _moving.Add((node, speed, from, to));
    }
}
