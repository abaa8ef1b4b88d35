using System.Numerics;
using System.Runtime.Intrinsics;

namespace Zentor.Battle;

/// <summary>
/// Finds the entities of a layer that may touch a given one, which every shot asks in every frame. The plane is cut into columns
/// and rows, each with one bit for each entity in it. Only entities that share a column and a row are compared by their boxes,
/// and only those whose boxes meet are left for the exact test.
/// </summary>
internal sealed class ZContactTable : IReusable
{
    /// <summary>Keeps the rounding of the exact tests inside the boxes.</summary>
    private const float Margin = 0.005f;

    private const int Bands = 64;
    private const int EntitiesPerWord = 64;

    private Vector128<float> _origin;
    private Vector128<float> _bandsPerUnit;

    /// <summary>One word of all bands, then the next.</summary>
    private ulong[] _columns = [], _rows = [];

    private Vector128<float>[] _boxes = [];
    private int _version;
    private int _count;

    /// <param name="plane">The area with most entities. Entities outside belong to the column or row at its edge.</param>
    public static ZContactTable Rent(MinMax<FVector2> plane)
    {
        ZContactTable table = Reused<ZContactTable>.Rent();
        Vector2 min = plane.Min, size = Vector2.Max(plane.Max - plane.Min, Vector2.One);
        table._origin = Box(min.X, min.Y, min.X, min.Y);
        table._bandsPerUnit = Vector128.Create(Bands / size.X, Bands / size.Y, -Bands / size.X, -Bands / size.Y);
        return table;
    }

    void IReusable.Renew() => Forget();

    /// <summary>After entities have left the layer.</summary>
    public void Forget() => _version = 0;

    /// <summary>Adds the entities whose boxes meet the shapes, in the layer's order.</summary>
    public void AddNear(List<NativeCollider> shapes, List<ZEntity> layer, int version, List<ZEntity> result)
    {
        Extend(layer, version);
        Vector128<float> box = Box(shapes);
        Vector128<int> bands = BandsOf(box);
        // Turn this box's ends round, to compare all four numbers at once: a box
        // meets this one if none of its numbers is greater.
        Vector128<float> limits = -Vector128.Shuffle(box, Vector128.Create(2, 3, 0, 1));
        for (int first = 0, word = 0; first < _count; first += EntitiesPerWord, word += Bands)
        {
            ulong near = Any(_columns, word, bands[0], bands[2]) & Any(_rows, word, bands[1], bands[3]);
            for (; near != 0; near &= near - 1)
            {
                int i = first + BitOperations.TrailingZeroCount(near);
                if (Vector128.LessThanOrEqualAll(_boxes[i], limits))
                    result.Add(layer[i]);
            }
        }
    }

    /// <summary>Shapes stay as they are for a frame, so only entities that have joined since are new.</summary>
    private void Extend(List<ZEntity> layer, int version)
    {
        if (_version != version || _boxes.Length < layer.Count)
        {
            if (_boxes.Length < layer.Count)
            {
                int words = 2 * layer.Count / EntitiesPerWord + 1;
                _boxes = new Vector128<float>[words * EntitiesPerWord];
                _columns = new ulong[words * Bands];
                _rows = new ulong[words * Bands];
            }

            Array.Clear(_columns);
            Array.Clear(_rows);
            _version = version;
            _count = 0;
        }

        for (; _count < layer.Count; _count++)
        {
            Vector128<float> box = _boxes[_count] = Box(ZCollisionHandler.GetWorldColliders(layer[_count]));
            Vector128<int> bands = BandsOf(box);
            int word = _count / EntitiesPerWord * Bands;
            ulong bit = 1ul << _count;
            for (int column = bands[0]; column <= bands[2]; column++)
                _columns[word + column] |= bit;
            for (int row = bands[1]; row <= bands[3]; row++)
                _rows[word + row] |= bit;
        }
    }

    private static ulong Any(ulong[] bands, int word, int first, int last)
    {
        ulong any = 0;
        for (int band = first; band <= last; band++)
            any |= bands[word + band];
        return any;
    }

    /// <summary>First column and row, then last ones. For an empty box the first lies behind the last.</summary>
    private Vector128<int> BandsOf(Vector128<float> box) =>
        Vector128.Clamp(Vector128.ConvertToInt32((box - _origin) * _bandsPerUnit), Vector128<int>.Zero, Vector128.Create(Bands - 1));

    /// <summary>Least x and y, then greatest x and y with a negative sign.</summary>
    private static Vector128<float> Box(float minX, float minY, float maxX, float maxY) => Vector128.Create(minX, minY, -maxX, -maxY);

    private static Vector128<float> Box(List<NativeCollider> shapes)
    {
        Vector128<float> box = Vector128.Create(float.PositiveInfinity);
        foreach (NativeCollider shape in shapes)
        {
            float width = shape.r + MathF.Abs(shape.p2.X) * shape.e + Margin;
            float height = shape.r + MathF.Abs(shape.p2.Y) * shape.e + Margin;
            box = Vector128.Min(box, Box(shape.p1.X - width, shape.p1.Y - height, shape.p1.X + width, shape.p1.Y + height));
        }

        return box;
    }
}
