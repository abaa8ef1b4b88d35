/*
 * Draws one aircraft, or an empty place, of a formation. The three-argument Assign stores how the
 * picture is chosen and hands the aircraft to the base class, while Refresh derives the whole
 * display from Data and those two stored values. Its widgets are optional, so a template may leave
 * some out. Refresh ends with ShowArrival, which compares the aircraft with the one drawn last,
 * kept in _shown until the component is disabled.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>An aircraft in its place of the formation.</summary>
public sealed class UIFormationAircraftInfo : UIFormationInfo<ZAircraftData>
{
    [FromTemplate(Optional = true)] private readonly UIImage? _imageAircraftIcon = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _imageSlotIcon = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageType = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goNotDefaultSkin = null;
    [FromTemplate(Optional = true)] private readonly UIRarity? _rarity = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly TooltipShower? _tooltipShowerType = null;

    /// <summary>Shown when an upgraded part waits to be fitted.</summary>
    [FromTemplate(Optional = true)] private readonly UIReadySign? _ready = null;

    /// <summary>Plays when a new aircraft takes the place.</summary>
    [FromTemplate(Optional = true)] private readonly TimelineDirector? _arrival = null;

    private bool _useFullImage;
    /// <summary>
    /// Serial number drawn last: 0 for an empty place, null when nothing has been drawn since the
    /// component was disabled.
    /// </summary>
    private long? _shown;
    private long _specificSkinID;

    public override bool HasEntity => Data?.Entity != null;

    public override bool HasDesign => Data?.Design != null;

    private long FirstSkin => Data?.GetSkinDesignID(0) ?? 0;

    /// <summary>
    /// A requested skin wins over the worn one, and a worn skin of 0 counts as none. With a request
    /// of 0 and 12 worn the result is 12; with both 0 it is the first skin, and without data it is
    /// 0.
    /// </summary>
    private long Skin => _specificSkinID != 0 ? _specificSkinID : Data?.Entity?.Skin is { } worn and not 0 ? worn : FirstSkin;

    /// <param name="useFullImage">True for the large picture instead of the card's.</param>
    /// <param name="specificSkinID">Number of a skin to show; 0 for the aircraft's own.</param>
    public void Assign(ZAircraftData? data, bool useFullImage, long specificSkinID)
    {
        // Both values are stored before the data is assigned, because Refresh reads them.
        _useFullImage = useFullImage;
        _specificSkinID = specificSkinID;
        Assign(data);
    }

    public override void Refresh()
    {
        long skin = Skin;
        if (_imageAircraftIcon != null)
        {
            _imageAircraftIcon.Object.SetActive(skin != 0);
            if (skin != 0)
            {
                ZAircraftSkinContent content = ZContentManager.Assets.GetAircraftSkin(skin);
                // The sprite is loaded without being awaited, so the override is cleared first and
                // the rest of Refresh doesn't wait for the picture.
                _imageAircraftIcon.OverrideSprite = null;
                ZUtility.SetCachedSprite(_imageAircraftIcon, _useFullImage ? content.FullImageAddr : content.CardImageAddr,
                    setNativeSize: false).Forget($"{this}, {skin}");
            }
        }

        _imageSlotIcon?.SetActive(!HasDesign);
        _imageType?.Object.SetActive(HasDesign);
        if (HasDesign && _imageType != null)
            ZUtility.SetUnitTypeSprite(_imageType, (int)Data!.Design.Label);
        // Compares the skin that is drawn, so a requested skin also sets the mark, even if the
        // aircraft wears its first one.
        _goNotDefaultSkin?.SetActive(HasDesign && skin != FirstSkin);
        if (_rarity != null)
            _rarity.Rarity = (int)(Data?.Design.Star ?? 0);
        if (_textName != null)
            _textName.Text = HasDesign ? ZContentManager.Assets.GetAircraft(Data!.DesignID).Name : "";
        _ready?.Assign(Data, ZAircraftData.Parts);
        _tooltipShowerType?.SetString(HasDesign ? ZUtility.GetAircraftOrPilotType(Data!.Design.Label) : "");
        ShowRarity(Data?.DesignID ?? 0);
        ShowArrival();
    }

    /// <summary>Resets the place, so that aircraft that are there when the window opens aren't animated.</summary>
    protected override void OnDisabled() => _shown = null;

    /// <summary>
    /// Plays only on a change to another aircraft after a first drawing: null to 5, 5 to 5 and 5 to
    /// 0 stay still, but 0 to 7 and 5 to 7 play.
    /// </summary>
    private void ShowArrival()
    {
        long aircraft = Data?.Entity?.SerialNumber ?? 0;
        if (_shown is { } before && aircraft != 0 && aircraft != before)
        {
            _arrival?.Stop();
            _arrival?.Play();
        }

        _shown = aircraft;
    }
}
