using System.Numerics;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A radar chart. Clear it, add the values clockwise, then show it.</summary>
public sealed class UIPolygon : Component
{
    public readonly record struct SideData(int Index, float CurValue, float MaxValue, float MinValue)
    {
        private const float LeastShare = 0.2f;

        /// <summary>Length of the value's axis. The lowest value still has some.</summary>
        public float Ratio => MaxValue == 0 ? 0 : (CurValue - MinValue) / (MaxValue - MinValue) * (1 - LeastShare) + LeastShare;
    }

    private const int _DEFAULT_MIN_SIDE_COUNT = 3, _DEFAULT_MAX_SIDE_COUNT = 20;

    [FromTemplate] private readonly float _interpolationValue = 0.4f;

    /// <summary>Distance from the middle to a corner.</summary>
    [FromTemplate] private readonly float _sideLength = 100;

    /// <summary>Sample of a sector between two values: a right-angled triangle.</summary>
    [FromTemplate] private readonly UIPolygonItem _resItem = null!;

    [FromTemplate] private readonly SceneObject _itemRoot = null!;

    /// <summary>Sample of the mark at the end of a value.</summary>
    [FromTemplate(Optional = true)] private readonly SceneObject? _resCorner = null;

    private readonly List<SideData> _sideData = [];
    private readonly List<UIPolygonItem> _sideItems = [];
    private readonly List<SceneObject> _corners = [];
    private Tween? _growth;
    private int _sideCount;

    public int SideCount
    {
        get => _sideCount;
        set
        {
            int count = Math.Clamp(value, _DEFAULT_MIN_SIDE_COUNT, _DEFAULT_MAX_SIDE_COUNT);
            if (count != value)
                Log.Error($"Unexpected count({value}) of sides, set 'sides' as default value '{count}'");
            _sideCount = count;
        }
    }

    /// <summary>Angle between two values, in degrees.</summary>
    public float Angle => 360f / SideCount;

    public void Add(float curValue, float maxValue, float minValue = 0) =>
        _sideData.Add(new SideData(_sideData.Count + 1, curValue, maxValue, minValue));

    public void Clear()
    {
        _growth?.Kill();
        _sideData.Clear();
        foreach (SceneObject made in _sideItems.Select(item => item.Object).Concat(_corners))
            made.Destroy();
        _sideItems.Clear();
        _corners.Clear();
    }

    public void Show()
    {
        SideCount = _sideData.Count;
        CreateSideItem();
        Grow(0);
        _growth = Tween.Count(0d, 1, _interpolationValue, share => Grow((float)share), this).Unscaled();
    }

    private void CreateSideItem()
    {
        float half = Angle / 2 * MathF.PI / 180;
        for (int i = 0; i < SideCount; i++)
        {
            UIPolygonItem item = _resItem.Copy(_itemRoot);
            item.Object.SetActive(true);
            // The sector is a square standing on its corner, compressed until its sides lie on the axes of the two values.
            item.Root.LocalAngles = new Vector3(0, 0, Angle * (1 - i));
            item.Root.LocalScale = new Vector3(1, MathF.Tan(half), 1);
            item.Side.LocalAngles = new Vector3(0, 0, 45);
            _sideItems.Add(item);
        }

        if (_resCorner == null)
            return;
        for (int i = 0; i < SideCount; i++)
        {
            SceneObject corner = _resCorner.Copy(_itemRoot);
            corner.SetActive(true);
            _corners.Add(corner);
        }
    }

    private void Grow(float share)
    {
        float half = Angle / 2 * MathF.PI / 180, leg = _sideLength * MathF.Cos(half) * MathF.Sqrt(2);
        for (int i = 0; i < _sideItems.Count; i++)
            _sideItems[i].Side.Size = new Vector2(RatioOf(i), RatioOf(i + 1)) * leg * share;
        for (int i = 0; i < _corners.Count; i++)
        {
            (float sin, float cos) = MathF.SinCos((Angle * (1 - i) + Angle / 2) * MathF.PI / 180);
            _corners[i].Rect.AnchoredPosition = new Vector2(cos, sin) * RatioOf(i) * _sideLength * share;
        }
    }

    private float RatioOf(int index) => _sideData.Count == 0 ? 0 : Math.Clamp(_sideData[index % _sideData.Count].Ratio, 0, 1);
}
