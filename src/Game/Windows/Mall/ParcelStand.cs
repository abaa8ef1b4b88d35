using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Shows one kind of parcel. When it changes, the new one drops from above.</summary>
public sealed class ParcelStand : Component
{
    private const float Height = 0.22f, Seconds = 0.22f;
    private const int Grains = 26;

    /// <summary>In the order in which the shop shows them.</summary>
    [FromTemplate] private readonly SceneObject[] _parcels = null!;
    [FromTemplate] private readonly Particles _dust = null!;

    private int _shown;

    /// <summary>Shows a kind of parcel. Kinds without a picture of their own use the others in turns.</summary>
    /// <param name="drops">False while nobody looks.</param>
    public void Show(int kind, bool drops = true)
    {
        kind %= _parcels.Length;
        if (kind == _shown)
            return;
        _parcels[_shown].SetActive(false);
        _shown = kind;
        SceneObject parcel = _parcels[kind];
        parcel.SetActive(true);
        if (!drops)
            return;
        parcel.Transform.LocalPosition = new Vector3(0, Height, 0);
        parcel.Transform.LocalMoveTo(Vector3.Zero, Seconds).Ease(Ease.InQuad).Unscaled().OnComplete(() => _dust.Emit(Grains));
    }
}
