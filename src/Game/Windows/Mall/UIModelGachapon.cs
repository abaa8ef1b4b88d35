using System.Numerics;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Services;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// An aircraft is in the parcel. Its string comes off, the clerk stamps it, one thump a star, and the light grows with each;
/// then the wrapping falls. Nothing tells of a star before its stamp is down. A tap jumps to the end.
/// </summary>
public sealed class UIModelGachapon : UIGenericWindow
{
    /// <summary>What three stars bring always comes in the same time; the fourth and the fifth are waited for.</summary>
    private const int Sure = 3;

    private const float StringSeconds = 0.35f, StampGap = 0.4f, StampSeconds = 0.16f, StampSize = 2.4f, Silence = 0.5f, Doubt = 1, DarkSeconds = 0.35f, RiseSeconds = 0.6f, LookSeconds = 1.1f;

    /// <summary>How large the light is before the first stamp, and by how much each lets it grow.</summary>
    private const float FirstLight = 0.45f, MoreLight = 0.14f;

    [FromTemplate] private readonly SceneObject[] _stamps = null!;
    [FromTemplate] private readonly UIImage[] _lights = null!;
    [FromTemplate] private readonly CanvasGroup _flash = null!;
    [FromTemplate] private readonly RectTransform _parcel = null!;
    [FromTemplate] private readonly CanvasGroup _string = null!;

    /// <summary>Over everything but parcel and stamps.</summary>
    [FromTemplate] private readonly CanvasGroup _dark = null!;

    /// <summary>The wrapping, in pieces.</summary>
    [FromTemplate] private readonly RectTransform[] _paper = null!;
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
        foreach (RectTransform piece in _paper)
            piece.Object.SetActive(false);
        Shine(0);
        _flash.Alpha = _dark.Alpha = 0;
        _string.Alpha = 1;
        _string.Transform.LocalPosition = Vector3.Zero;
        _string.Transform.LocalAngles = Vector3.Zero;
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
            Untie();
            await Wait.RealSeconds(StringSeconds, _skip.Token);
            for (int star = 1; star <= Math.Min(stars, _stamps.Length); star++)
            {
                await Wait.RealSeconds(star <= Sure ? StampGap : Silence, _skip.Token);
                if (star == _stamps.Length)
                {
                    _dark.FadeTo(1, DarkSeconds).Unscaled();
                    await Wait.RealSeconds(Doubt, _skip.Token);
                    _dark.Alpha = 0;
                }

                Stamp(star);
            }

            await Wait.RealSeconds(stars == _stamps.Length - 1 ? Doubt : Silence, _skip.Token); // will there be a fifth?
            OpenParcel();
            await Wait.RealSeconds(RiseSeconds + LookSeconds, _skip.Token);
        }
        catch (OperationCanceledException) when (!IsDestroyed)
        {
            // The aircraft itself comes next, whatever was seen of this.
        }
    }

    private void Untie()
    {
        AudioManager.PlaySound("paper");
        _parcel.LocalScale = new Vector3(0.96f, 1.03f, 1);
        _parcel.ScaleTo(1, StringSeconds).Unscaled();
        _string.Transform.LocalMoveTo(new Vector3(90, -420, 0), StringSeconds).Ease(Ease.InQuad).Unscaled();
        _string.Transform.TurnTo(new Vector3(0, 0, -24), StringSeconds).Unscaled();
        _string.FadeTo(0, StringSeconds).Ease(Ease.InQuad).Unscaled();
    }

    private void Stamp(int star)
    {
        float weight = star > Sure ? 2 : 1;
        SceneObject stamp = _stamps[star - 1];
        stamp.SetActive(true);
        stamp.Transform.LocalScale = new Vector3(StampSize * weight);
        stamp.Transform.ScaleTo(1, StampSeconds).Unscaled();
        _parcel.LocalScale = new Vector3(1 + 0.04f * weight, 1 - 0.06f * weight, 1);
        _parcel.ScaleTo(1, 2 * StampSeconds).Unscaled();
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

    private void OpenParcel()
    {
        _parcel.Object.SetActive(false);
        _openParcel.SetActive(true);
        _flash.Alpha = 1;
        _flash.FadeTo(0, RiseSeconds).Unscaled();
        for (int i = 0; i < _paper.Length; i++)
            Fall(_paper[i], (i + 0.5f) / _paper.Length);
        _aircraft.Object.SetActive(true);
        _aircraft.Rect.AnchoredPosition = _openParcel.Rect.AnchoredPosition;
        _aircraft.Rect.MoveTo(_aircraftRest, RiseSeconds).Unscaled();
        _aircraft.Transform.LocalScale = new Vector3(0.3f);
        _aircraft.Transform.ScaleTo(1, RiseSeconds).Unscaled();
        AudioManager.PlaySound("unlock");
    }
    /// <param name="place">From the left, 0, to the right, 1.</param>
    private static void Fall(RectTransform piece, float place)
    {
        float way = 2 * place - 1;
        piece.Object.SetActive(true);
        piece.LocalPosition = new Vector3(240 * way, 0, 0);
        piece.LocalAngles = Vector3.Zero;
        piece.LocalMoveTo(new Vector3(620 * way, -900 + 200 * MathF.Abs(way), 0), 2 * RiseSeconds).Ease(Ease.InQuad).Unscaled();
        piece.TurnTo(new Vector3(0, 0, -300 * way), 2 * RiseSeconds).Unscaled();
    }
}
