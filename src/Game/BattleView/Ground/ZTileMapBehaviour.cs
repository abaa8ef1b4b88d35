using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The ground of one map. It has several pieces, all as long as the map, and each time that the map comes another one is
/// laid: what is flown over repeats late. A piece begins <see cref="Ahead"/> into its map, just out of sight when the map
/// begins, since nobody knows before then which map it will be.
/// </summary>
public sealed class ZTileMapBehaviour : Component
{
    /// <summary>How far behind.</summary>
    public const float Behind = 9;

    private readonly List<SceneObject> _laid = [];
    private int _next;

    public float TileLength { get; set; } = 48;

    /// <summary>How far the player sees ahead, in units of the battle: further where the ground is deep.</summary>
    public float Ahead { get; set; } = 14;

    [FromTemplate]
    public SceneObject TileRoot { get; set; } = null!;

    /// <summary>Interchangeable, and two at least: a piece can't lie in two places.</summary>
    [FromTemplate]
    public SceneObject[] Pieces { get; set; } = [];

    /// <summary>Open water for the ship that waits at the end of the way. Two at least, or none.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject[] LastPieces { get; set; } = [];

    /// <summary>The kind of ground. Where another kind lay before, <see cref="Front"/> hides the edge.</summary>
    public string Ground { get; set; } = "";

    /// <summary>A bank of clouds.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject? Front { get; set; }

    /// <summary>Shown only while a cinema has the camera.</summary>
    [FromTemplate(Optional = true)]
    public SceneObject? MinorTileRoot { get; set; }

    [FromTemplate(Optional = true)]
    public SceneObject? UnitsRoot { get; set; }

    /// <summary>Seconds; 0 for the usual time.</summary>
    public float TileHeightTransitDuration { get; set; }

    public ZTileMapHeightInfo[] TileHeightCurve { get; set; } = [];

    /// <summary>Where there is no curve.</summary>
    public float TileHeight { get; set; }

    /// <summary>The piece that is laid first, counted round: stages on the same map needn't look alike from the start.</summary>
    public long First
    {
        set => _next = (int)(value % Pieces.Length);
    }

    /// <summary>Some of it is still in sight, though the battle may have moved on to another map.</summary>
    public bool IsLaid => _laid.Count > 0;

    public void Assign(float position) => PlaceAt(TileRoot, -position);

    public void SetMinorActive(bool active) => MinorTileRoot?.SetActive(active);

    public SceneObject? FindLocation(string name) => UnitsRoot?.Find(name);

    /// <summary>The next piece comes to lie from here on, in units of the map.</summary>
    /// <param name="front">Another kind of ground ends there.</param>
    /// <param name="last">The end of the way lies on it, or behind.</param>
    public void Lay(float start, bool front = false, bool last = false)
    {
        if (Front != null)
        {
            PlaceAt(Front, start);
            Front.SetActive(front);
        }

        SceneObject[] pieces = last && LastPieces.Length > 0 ? LastPieces : Pieces;
        for (int i = 0; i < pieces.Length; i++)
        {
            SceneObject piece = pieces[_next % pieces.Length];
            _next = (_next + 1) % pieces.Length;
            if (piece.ActiveSelf)
                continue; // it still lies somewhere
            _laid.Add(piece);
            PlaceAt(piece, start);
            piece.SetActive(true);
            return;
        }
    }

    /// <summary>The map was left behind, or begins anew: all that lies there is one length further back.</summary>
    public void Shift(float length)
    {
        if (Front != null)
            PlaceAt(Front, StartOf(Front) - length);
        foreach (SceneObject piece in _laid)
            PlaceAt(piece, StartOf(piece) - length);
    }

    /// <summary>Takes away what has gone out of sight.</summary>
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
        foreach (SceneObject piece in Pieces.Concat(LastPieces))
            piece.SetActive(false);
    }

    private static float StartOf(SceneObject node) => node.Transform.LocalPosition.Z;

    private static void PlaceAt(SceneObject node, float z) => node.Transform.LocalPosition = node.Transform.LocalPosition with { Z = z };
}
