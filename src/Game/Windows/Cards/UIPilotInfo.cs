/*
 * Fills a details panel from one ZPilotData. Assign stores the data and runs Refresh, which
 * rewrites the panel from it, so a later change inside the same object shows only after another
 * Refresh. The entity decides between panel and placeholder and supplies the name, while the
 * design alone is enough for the type's sprite and tooltip.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What is to be known of the pilot who is chosen in a list. Without one a placeholder says so.</summary>
public sealed class UIPilotInfo : Component
{
    private const string Nothing = "-";

    [FromTemplate(Optional = true)] private readonly SceneObject? _goNoInfo = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goInfo = null;
    [FromTemplate(Optional = true)] private readonly UIPilotUnit? _uiPilotUnit = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageType = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textST = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textCP = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textCM = null;
    [FromTemplate(Optional = true)] private readonly TooltipShower? _tooltipShowerType = null;

    private ZPilotData? _data;

    public bool HasEntity => _data?.Entity != null;

    public bool HasDesign => _data?.Design != null;

    public void Assign(ZPilotData? data)
    {
        _data = data;
        Refresh();
    }

    public void Refresh()
    {
        _goNoInfo?.SetActive(!HasEntity);
        _goInfo?.SetActive(HasEntity);
        // Without an entity the card isn't assigned and keeps the pilot it had.
        if (HasEntity)
            _uiPilotUnit?.Assign(_data, "");
        _imageType?.Object.SetActive(HasDesign);
        if (HasDesign && _imageType != null)
            ZUtility.SetUnitTypeSprite(_imageType, (int)_data!.Design.Label);
        Say(_textName, HasEntity ? ZContentManager.Assets.GetWingman(_data!.Entity!.Template).Name : "");
        // A bonus gets 1 added to show the total: 0.25 becomes 1.25 and reads "125%". The chance
        // below is shown as it is, so 0.05 reads "5.00%". With null data the sum stays null and
        // Percent returns the dash.
        Say(_textST, Percent(_data?.ShootingDamage + 1, "N0"));
        Say(_textCP, Percent(_data?.CriticalProb, "N2"));
        Say(_textCM, Percent(_data?.CriticalMultiplier + 1, "N0"));
        _tooltipShowerType?.SetString(HasDesign ? ZUtility.GetAircraftOrPilotType(_data!.Design.Label) : "");
    }

    private static string Percent(double? share, string format) => share is { } value ? (value * 100).ToString(format, CultureInfo.InvariantCulture) + "%" : Nothing;

    private static void Say(UIText? label, string text)
    {
        if (label != null)
            label.Text = text;
    }
}
