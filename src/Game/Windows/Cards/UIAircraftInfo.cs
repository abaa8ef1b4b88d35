/*
 * Fills the panel for one aircraft. Assign stores it and Refresh rewrites the whole panel, with
 * null allowed. An entity decides between the panel and its placeholder and is needed for name,
 * description and numbers. A design alone is enough for type, tier and their tooltips. Parts that
 * the template lacks are skipped.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What is to be known of the aircraft that is chosen in a list. Without one a placeholder says so.</summary>
public sealed class UIAircraftInfo : Component
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _goNoInfo = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goInfo = null;
    [FromTemplate(Optional = true)] private readonly UIAircraftUnit? _uiAircraftUnit = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageType = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageTier = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textDesc = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textTier = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textSpeed = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textArmor = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textTotalDPS = null;
    [FromTemplate(Optional = true)] private readonly TooltipShower? _tooltipShowerType = null;
    [FromTemplate(Optional = true)] private readonly TooltipShower? _tooltipShowerTier = null;

    private ZAircraftData? _data;

    public bool HasEntity => _data?.Entity != null;

    public bool HasDesign => _data?.Design != null;

    public void Assign(ZAircraftData? data)
    {
        _data = data;
        Refresh();
    }

    /// <summary>
    /// Call this again when the stored aircraft has changed in place; nothing here watches it.
    /// </summary>
    public void Refresh()
    {
        // Exactly one of the two objects is active, since both follow the same test.
        _goNoInfo?.SetActive(!HasEntity);
        _goInfo?.SetActive(HasEntity);
        // Runs for null as well, so that the card does not keep the previous aircraft.
        _uiAircraftUnit?.Assign(_data, "", 0);
        // The images are hidden without a design because the sprites below are then left as they
        // were.
        _imageType?.Object.SetActive(HasDesign);
        _imageTier?.Object.SetActive(HasDesign);
        if (HasDesign && _imageType != null)
            ZUtility.SetUnitTypeSprite(_imageType, (int)_data!.Design.Label);
        if (HasDesign && _imageTier != null)
            ZUtility.SetUnitTierSprite(_imageTier, (int)_data!.Design.Tier);
        // The lookup needs the entity's template, so an aircraft with only a design gets an empty
        // name and description.
        ZAircraftContent? content = HasEntity ? ZContentManager.Assets.GetAircraft(_data!.Entity!.Template) : null;
        Say(_textName, content?.Name ?? "");
        Say(_textDesc, content?.Description ?? "");
        Say(_textTier, HasDesign ? ZUtility.GetTierShortName(_data!.Design.Tier) : "");
        Say(_textSpeed, Number(_data?.SpeedValue));
        Say(_textArmor, Number(_data?.ArmorValue));
        Say(_textTotalDPS, Number(_data?.TotalDPS));
        // An empty string replaces the tooltip of the aircraft shown before.
        _tooltipShowerType?.SetString(HasDesign ? ZUtility.GetAircraftOrPilotType(_data!.Design.Label) : "");
        _tooltipShowerTier?.SetString(HasDesign ? ZUtility.GetTierFullName(_data!.Design.Tier) : "");
    }

    /// <summary>
    /// Without an entity this gives "0", even if the data holds a value. The invariant culture
    /// groups by commas in every language: 12345 becomes "12,345".
    /// </summary>
    private string Number(double? value) => (HasEntity ? value ?? 0 : 0).ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>
    /// Lets Refresh write to each label without asking whether the template has it.
    /// </summary>
    private static void Say(UIText? label, string text)
    {
        if (label != null)
            label.Text = text;
    }
}
