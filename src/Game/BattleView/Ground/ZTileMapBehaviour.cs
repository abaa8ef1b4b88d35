using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The ground of one map. It has several pieces, all as long as the map, which are laid in turns, so that the ground repeats late. A piece
/// begins <see cref="Ahead"/> units after the start of its map, just out of sight: which map comes next is known only at that start.
/// </summary>
public sealed class ZTileMapBehaviour : Component
{
    /// <summary>Units behind the battle's position up to which ground is still in sight.</summary>
    public const float Behind = 9;

    private readonly List<SceneObject> _laid = [];
    private int _next;
    private int _count; // of the pieces laid so far

    public float TileLength { get; set; } = 48;

    /// <summary>Units ahead of the battle's position up to which ground is in sight: more where the ground is deep.</summary>
    public float Ahead { get; set; } = 14;

    [FromTemplate]
    public SceneObject TileRoot { get; set; } = null!;

    /// <summary>The pieces, laid in turns. At least two, because a piece can't lie in two places.</summary>
    [FromTemplate]
    public SceneObject[] Pieces { get; set; } = [];

    /// <summary>
    /// Pieces without anything that one would know again. They follow once each of the others was laid, so that a flight shows no landmark
    /// twice. At least two, or none: then the others are laid again.
    /// </summary>
    [FromTemplate(Optional = true)]
    public SceneObject[] QuietPieces { get; set; } = [];

    /// <summary>Pieces for the end of the way, without obstacles for the ship that waits there. At least two, or none.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject[] LastPieces { get; set; } = [];

    /// <summary>The kind of ground. Where it changes from one map to the next, <see cref="Front"/> hides the edge.</summary>
    public string Ground { get; set; } = "";

    /// <summary>A bank of clouds over the edge between two kinds of ground.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject? Front { get; set; }

    /// <summary>Far ground that only the cameras of cinemas see.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject? MinorTileRoot { get; set; }

    [FromTemplate(Optional = true)]
    public SceneObject? UnitsRoot { get; set; }

    /// <summary>Seconds in which the height changes to this map's; 0 for the usual time.</summary>
    public float TileHeightTransitDuration { get; set; }

    public ZTileMapHeightInfo[] TileHeightCurve { get; set; } = [];

    /// <summary>Height of the ground, where there is no curve.</summary>
    public float TileHeight { get; set; }

    /// <summary>Number of the piece that is laid first, so that stages on the same map begin differently.</summary>
    public long First
    {
        set => _next = (int)(value % Pieces.Length);
    }

    /// <summary>True while a piece is in sight, even if the battle has moved on to another map.</summary>
    public bool IsLaid => _laid.Count > 0;

    public void Assign(float position) => PlaceAt(TileRoot, -position);

    public void SetMinorActive(bool active) => MinorTileRoot?.SetActive(active);

    public SceneObject? FindLocation(string name) => UnitsRoot?.Find(name);

    /// <summary>Lays the next piece, beginning at this position of the map.</summary>
    /// <param name="front">True when the map before has another kind of ground.</param>
    /// <param name="last">True when the way ends on this piece.</param>
    public void Lay(float start, bool front = false, bool last = false)
    {
        if (Front != null)
        {
            PlaceAt(Front, start);
            Front.SetActive(front);
        }

        SceneObject[] pieces =
            last && LastPieces.Length > 0 ? LastPieces : _count++ >= Pieces.Length && QuietPieces.Length > 0 ? QuietPieces : Pieces;
        for (int i = 0; i < pieces.Length; i++)
        {
            SceneObject piece = pieces[_next % pieces.Length];
            _next = (_next + 1) % pieces.Length;
            if (piece.ActiveSelf)
                continue; // still in use
            _laid.Add(piece);
            PlaceAt(piece, start);
            piece.SetActive(true);
            return;
        }
    }

    /// <summary>Moves all pieces back by the length of a map that has ended, because the battle counts from 0 again.</summary>
    public void Shift(float length)
    {
        if (Front != null)
            PlaceAt(Front, StartOf(Front) - length);
        foreach (SceneObject piece in _laid)
            PlaceAt(piece, StartOf(piece) - length);
    }

    /// <summary>Removes the pieces that have gone out of sight.</summary>
    public void Clear(float position)
    {
        for (int i = 0; i < _laid.Count; i++)
        {
            if (StartOf(_laid[i]) + TileLength > position - Behind)
                continue;
            _laid[i].SetActive(false);
            _laid.RemoveAt(i--);
        }
    }

    public float GetTileHeight(float position)
    {
        if (TileHeightCurve.Length == 0)
            return TileHeight;
        int next = 0;
        while (next < TileHeightCurve.Length && TileHeightCurve[next].Position.X <= position)
            next++;
        return next == 0 ? TileHeightCurve[0].Position.Y
            : next == TileHeightCurve.Length ? TileHeightCurve[^1].Position.Y
            : ZTileMapHeightInfo.LerpHeight(TileHeightCurve[next - 1], TileHeightCurve[next], position);
    }

    protected override void OnCreated()
    {
        foreach (SceneObject piece in Pieces.Concat(QuietPieces).Concat(LastPieces))
            piece.SetActive(false);
    }

    private static float StartOf(SceneObject node) => node.Transform.LocalPosition.Z;

    private static void PlaceAt(SceneObject node, float z) => node.Transform.LocalPosition = node.Transform.LocalPosition with { Z = z };
}
