using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Services;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// An aircraft is in the parcel. The clerk stamps it, one thump a star, and the light grows with each; then it opens. A tap
/// jumps to the end.
/// </summary>
public sealed class UIModelGachapon : UIGenericWindow
{
    private const float StampGap = 0.3f, StampSeconds = 0.16f, StampSize = 2.4f, RiseSeconds = 0.55f, LookSeconds = 1.1f;

    [FromTemplate] private readonly SceneObject[] _stamps = null!;
    [FromTemplate] private readonly UIImage[] _lights = null!;
    [FromTemplate] private readonly CanvasGroup _flash = null!;
    [FromTemplate] private readonly RectTransform _parcel = null!;
    [FromTemplate] private readonly SceneObject _openParcel = null!;
    [FromTemplate] private readonly UIImage _aircraft = null!;

    /// <summary>The light at so many stars.</summary>
    [FromTemplate] private readonly Colour _three = Colour.White;
    [FromTemplate] private readonly Colour _four = Colour.White;
    [FromTemplate] private readonly Colour _five = Colour.White;

    private CancellationTokenSource _skip = new();
    private Vector2 _aircraftRest;
    private Task _show = Task.CompletedTask;

    /// <summary>Ends when the show has.</summary>
    public static async Task Show(long aircraftDesignID)
    {
        UIModelGachapon? window = await UIWindowManager.Instance!.OpenWindow<UIModelGachapon>(nameof(UIModelGachapon), window => window.Assign(aircraftDesignID));
        if (window == null)
            return;
        try
        {
            await window._show;
        }
        finally
        {
            await window.Close();
        }
    }

    /// <summary>Escape is as good as a tap.</summary>
    public override Task GoBack()
    {
        Skip();
        return Task.CompletedTask;
    }

    [BoundInTemplate]
    public void Skip() => _skip.Cancel();

    protected override void OnWindowAwake() => _aircraftRest = _aircraft.Rect.AnchoredPosition;

    /// <summary>Puts the parcel on the counter. The show begins by itself.</summary>
    public async Task Assign(long aircraftDesignID)
    {
        _skip.Cancel();
        _skip = new CancellationTokenSource();
        foreach (SceneObject stamp in _stamps)
            stamp.SetActive(false);
        foreach (UIImage light in _lights)
            light.Colour = _three;
        _flash.Alpha = 0;
        _parcel.Object.SetActive(true);
        _openParcel.SetActive(false);
        _aircraft.Object.SetActive(false);
        await ZUtility.SetImageAsync(_aircraft, ZContentManager.Assets.GetAircraft(aircraftDesignID).FullImageAddr);
        _show = Play((int)(ZentorDocument.Instance!.Airplanes.GetValueOrDefault(aircraftDesignID)?.Star ?? 0));
    }

    private async Task Play(int stars)
    {
        try
        {
            for (int i = 0; i < Math.Min(stars, _stamps.Length); i++)
            {
                await Wait.RealSeconds(StampGap, _skip.Token);
                Stamp(i);
            }

            await Wait.RealSeconds(2 * StampGap, _skip.Token);
            OpenParcel();
            await Wait.RealSeconds(RiseSeconds + LookSeconds, _skip.Token);
        }
        catch (OperationCanceledException) when (!IsDestroyed)
        {
            // The aircraft itself comes next, whatever was seen of this.
        }
    }

    private void Stamp(int star)
    {
        SceneObject stamp = _stamps[star];
        stamp.SetActive(true);
        stamp.Transform.LocalScale = new Vector3(StampSize);
        stamp.Transform.ScaleTo(1, StampSeconds).Unscaled();
        _parcel.LocalScale = new Vector3(1.04f, 0.94f, 1);
        _parcel.ScaleTo(1, 2 * StampSeconds).Unscaled();
        AudioManager.PlaySound("stamp");
        foreach (UIImage light in _lights)
            light.Colour = star switch { < 3 => _three, 3 => _four, _ => _five };
    }

    private void OpenParcel()
    {
        _parcel.Object.SetActive(false);
        _openParcel.SetActive(true);
        _flash.Alpha = 1;
        _flash.FadeTo(0, RiseSeconds).Unscaled();
        _aircraft.Object.SetActive(true);
        _aircraft.Rect.AnchoredPosition = _openParcel.Rect.AnchoredPosition;
        _aircraft.Rect.MoveTo(_aircraftRest, RiseSeconds).Unscaled();
        _aircraft.Transform.LocalScale = new Vector3(0.3f);
        _aircraft.Transform.ScaleTo(1, RiseSeconds).Unscaled();
        AudioManager.PlaySound("unlock");
    }
}
