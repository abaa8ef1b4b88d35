using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// The animation of a parcel with an aircraft. It gets one stamp for each star, and then it is opened. The number of stars isn't shown
/// before the last stamp.
/// </summary>
public sealed class UIModelGachapon : ParcelShow
{
    /// <summary>
    /// Stars that every such aircraft has. Their stamps always come at the same pace; there is a pause before the fourth and the fifth.
    /// </summary>
    private const int Sure = 3;

    private const float StampGap = 0.4f, StampSeconds = 0.16f, StampSize = 2.4f,
        Silence = 0.5f, Doubt = 1, DarkSeconds = 0.35f, LookSeconds = 1.1f;

    /// <summary>Size of the light before the first stamp, and its growth with each.</summary>
    private const float FirstLight = 0.45f, MoreLight = 0.14f;

    /// <summary>Has a place for each stamp. Once the parcel opens, those that came stand in the middle, as an arch.</summary>
    [FromTemplate] private readonly RectTransform _row = null!;

    [FromTemplate] private readonly SceneObject[] _stamps = null!;
    [FromTemplate] private readonly UIImage[] _lights = null!;

    /// <summary>Covers everything except parcel and stamps.</summary>
    [FromTemplate] private readonly CanvasGroup _dark = null!;

    [FromTemplate] private readonly UIImage _aircraft = null!;

    /// <summary>Colours of the light for each number of stars.</summary>
    [FromTemplate] private readonly Colour _three = Colour.White;
    [FromTemplate] private readonly Colour _four = Colour.White;
    [FromTemplate] private readonly Colour _five = Colour.White;

    private Vector2 _aircraftRest;

    /// <summary>Plays the animation. Its window stays open afterwards.</summary>
    /// <param name="gacha">Number of the draw.</param>
    public static Task<ParcelShow?> Show(long gacha, long aircraftDesignID) =>
        Run<UIModelGachapon>(nameof(UIModelGachapon), window => window.Assign(gacha, aircraftDesignID));

    protected override void OnWindowAwake() => _aircraftRest = _aircraft.Rect.AnchoredPosition;

    public async Task Assign(long gacha, long aircraftDesignID)
    {
        foreach (SceneObject stamp in _stamps)
            stamp.SetActive(false);
        Tween.KillAll(_row.Object);
        _row.AnchoredPosition = _row.AnchoredPosition with { X = 0 };
        _row.LocalAngles = Vector3.Zero;
        Shine(0);
        _dark.Alpha = 0;
        _aircraft.Object.SetActive(false);
        await ZUtility.SetImageAsync(_aircraft, ZContentManager.Assets.GetAircraft(aircraftDesignID).FullImageAddr);
        await Begin(gacha, () => Play((int)(ZentorDocument.Instance!.Airplanes.GetValueOrDefault(aircraftDesignID)?.Star ?? 0)));
    }

    private async Task Play(int stars)
    {
        for (int star = 1; star <= Math.Min(stars, _stamps.Length); star++)
        {
            await Wait.RealSeconds(star <= Sure ? StampGap : Silence, Skipped);
            if (star == _stamps.Length)
            {
                _dark.FadeTo(1, DarkSeconds).Unscaled();
                await Wait.RealSeconds(Doubt, Skipped);
                _dark.Alpha = 0;
            }

            Stamp(star);
        }

        // A longer pause while there could still be a fifth star.
        await Wait.RealSeconds(stars == _stamps.Length - 1 ? Doubt : Silence, Skipped);
        Parcel.Open();
        Vector2 first = _stamps[0].Rect.AnchoredPosition, last = _stamps[Math.Clamp(stars, 1, _stamps.Length) - 1].Rect.AnchoredPosition;
        _row.MoveTo(_row.AnchoredPosition with { X = -(first.X + last.X) / 2 }, UIParcel.OpenSeconds).Unscaled();
        float slant = float.RadiansToDegrees(MathF.Atan2(last.Y - first.Y, last.X - first.X));
        _row.TurnTo(new Vector3(0, 0, -slant), UIParcel.OpenSeconds).Unscaled();
        _aircraft.Object.SetActive(true);
        _aircraft.Rect.AnchoredPosition = Parcel.Mouth;
        _aircraft.Rect.MoveTo(_aircraftRest, UIParcel.OpenSeconds).Unscaled();
        _aircraft.Transform.LocalScale = new Vector3(0.3f);
        _aircraft.Transform.ScaleTo(1, UIParcel.OpenSeconds).Unscaled();
        AudioManager.PlaySound("unlock");
        await Wait.RealSeconds(UIParcel.OpenSeconds + LookSeconds, Skipped);
    }

    private void Stamp(int star)
    {
        float weight = star > Sure ? 2 : 1;
        SceneObject stamp = _stamps[star - 1];
        stamp.SetActive(true);
        stamp.Transform.LocalScale = new Vector3(StampSize * weight);
        stamp.Transform.ScaleTo(1, StampSeconds).Unscaled();
        Parcel.Press(weight);
        AudioManager.PlaySound(star > Sure ? "strike" : "stamp");
        Shine(star);
    }

    private void Shine(int stars)
    {
        foreach (UIImage light in _lights)
        {
            light.Colour = stars switch { <= Sure => _three, 4 => _four, _ => _five };
            light.Transform.LocalScale = new Vector3(FirstLight + MoreLight * stars);
        }
    }
}
