/*
 * Draws a ribbon of vapour behind each wing tip, stronger the faster the model moves sideways.
 * OnCreated finds the tip from the model's pieces, and OnEnabled empties the history. LateUpdate
 * then turns sideways speed into a strength, lets old points drift back and adds new ones to a
 * ring. Draw walks that ring from the newest point back to the first that is too old.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Vapour behind the wing tips of the model on the same object while it swerves.</summary>
public sealed class WingTips : Visual, ILateUpdated
{
    private const int MostPoints = 20;
    private const float Seconds = 0.42f;
    private const float Calm = 2.5f, Hard = 9; // units a second to the side: where the vapour begins, and where it is thickest

    private static readonly Colour _vapour = Colour.Parse("#D8EEFF");

    /// <summary>
    /// A ring in which _newest is the slot written last; a Time of 0 marks an empty slot.
    /// </summary>
    private readonly (Vector3 Left, Vector3 Right, float Strength, double Time)[] _path = new (Vector3, Vector3, float, double)[MostPoints];
    private int _newest;
    private float _strength;
    private Vector3 _tip;
    private float _before;

    /// <summary>Units a second by which the vapour stays behind.</summary>
    public float Speed { get; set; } = 7;

    public void LateUpdate()
    {
        if (Time.Delta <= 0)
            return;
        float at = Transform.Position.X, sideways = MathF.Abs(at - _before) / Time.Delta;
        _before = at;
        // At 5.75 units a second the goal is (5.75 - 2.5) / 6.5 = 0.5. The step is capped at 1 so
        // that a long frame can't overshoot the goal.
        _strength += (Math.Clamp((sideways - Calm) / (Hard - Calm), 0, 1) - _strength) * MathF.Min(1, Time.Delta * 14);
        for (int i = 0; i < MostPoints; i++)
        {
            _path[i].Left.Z -= Speed * Time.Delta;
            _path[i].Right.Z -= Speed * Time.Delta;
        }

        // Points are at least 0.42 / 18 = 0.023 seconds apart, so the 20 slots span more than the
        // 0.42 seconds a point lives, and none is overwritten while it still shows.
        if (Time.Now - _path[_newest].Time < Seconds / (MostPoints - 2))
            return;
        int last = _newest, second = (last + MostPoints - 1) % MostPoints;
        _newest = (last + 1) % MostPoints;
        _path[_newest] = (Tip(-1), Tip(1), _strength, Time.Now);
        // Averaging with an empty slot would drag the path towards the world's origin.
        if (_path[second].Time <= 0)
            return;
        // Smooths the path: the vapour would show each corner of it.
        _path[last].Left = (_path[second].Left + 2 * _path[last].Left + _path[_newest].Left) / 4;
        _path[last].Right = (_path[second].Right + 2 * _path[last].Right + _path[_newest].Right) / 4;
    }

    protected override void OnCreated()
    {
        foreach (ModelPiece piece in Get<ModelVisual>()?.Model?.Pieces ?? [])
            if (piece.Moves == null && piece.Mesh.Tip.X > _tip.X)
                _tip = piece.Mesh.Tip;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Array.Clear(_path);
        _strength = 0;
        // Otherwise the jump from where it was last enabled would count as a swerve.
        _before = Transform.Position.X;
    }

    protected override void Draw(View view)
    {
        // One more than the ring holds, for the live tip that joins the ribbon to the wing.
        Span<RibbonPoint> left = stackalloc RibbonPoint[MostPoints + 1], right = stackalloc RibbonPoint[MostPoints + 1];
        left[0] = Point(Tip(-1), _strength, 0);
        right[0] = Point(Tip(1), _strength, 0);
        int points = 1;
        float most = _strength;
        for (int i = 0; i < MostPoints; i++)
        {
            ref readonly var past = ref _path[(_newest - i + MostPoints) % MostPoints];
            float age = (float)(Time.Now - past.Time) / Seconds;
            if (age >= 1)
                break;
            left[points] = Point(past.Left, past.Strength, age);
            right[points++] = Point(past.Right, past.Strength, age);
            most = MathF.Max(most, past.Strength);
        }

        if (most < 0.02f)
            return;
        view.Ribbon(left[..points], GlowShape.Smoke);
        view.Ribbon(right[..points], GlowShape.Smoke);
    }

    private static RibbonPoint Point(Vector3 at, float strength, float age) =>
        new(at, 0.07f + 0.12f * age, _vapour.WithAlpha(0.75f * strength * (1 - age)));

    private Vector3 Tip(int side) => Vector3.Transform(_tip with { X = _tip.X * side }, Transform.LocalToWorld);
}
