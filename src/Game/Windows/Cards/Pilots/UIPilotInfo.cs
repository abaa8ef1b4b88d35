/*
 * Fills a panel with the numbers of one pilot. Assign stores the pilot and Refresh rewrites the
 * texts from it, so a pilot changed in place needs another Refresh. Labels and card are optional,
 * and null data is allowed.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIInfo"/>
public sealed class UIPilotInfo : UIInfo
{
    private const string Nothing = "-";

    [FromTemplate(Optional = true)] private readonly UIPilotUnit? _uiPilotUnit = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textST = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textCP = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textCM = null;

    /// <summary>What the pilot's skills add to an aircraft.</summary>
    [FromTemplate(Optional = true)] private readonly UIText? _textSkills = null;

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
        Show(HasEntity, HasEntity ? ZContentManager.Assets.GetWingman(_data!.Entity!.Template).Name : "", "");
        ShowType(_data?.Design?.Label);
        // Without an entity the card is not assigned again, so it keeps what it had.
        if (HasEntity)
            _uiPilotUnit?.Assign(_data, "");
        // Adding 1 to null gives null, so a missing pilot reaches Percent as null and not as 100%.
        Say(_textST, Percent(_data?.ShootingDamage + 1, "N0"));
        Say(_textCP, Percent(_data?.CriticalProb, "N2"));
        Say(_textCM, Percent(_data?.CriticalMultiplier + 1, "N0"));
        ZUtility.GetWingmanTeamMightAndSpeed(null, _data, out int might, out int speed);
        (long Text, int Gain)[] added = [(ZDefine.LOCALIZATION_FLEET_POWER, might), (ZDefine.LOCALIZATION_FLEET_SPEED, speed)];
        // Gains of 0 or less are left out; with none above 0 the text is empty.
        Say(_textSkills, string.Join("  ",
            added.Where(skill => skill.Gain > 0).Select(skill => LocalizationManager.Format(skill.Text, skill.Gain))));
    }

    /// <summary>
    /// A share of 0.25 with "N0" gives "25%", so a bonus of 0.25, passed as 1.25, reads "125%".
    /// Null gives a dash.
    /// </summary>
    private static string Percent(double? share, string format) =>
        share is { } value ? (value * 100).ToString(format, CultureInfo.InvariantCulture) + "%" : Nothing;
}
