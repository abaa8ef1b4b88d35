using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIInfo"/>
public sealed class UIAircraftInfo : UIInfo
{
    [FromTemplate(Optional = true)] private readonly UIAircraftUnit? _uiAircraftUnit = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageTier = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textTier = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textSpeed = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textArmor = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textTotalDPS = null;
    [FromTemplate(Optional = true)] private readonly TooltipShower? _tooltipShowerTier = null;

    private ZAircraftData? _data;

    public bool HasEntity => _data?.Entity != null;

    public bool HasDesign => _data?.Design != null;

    public void Assign(ZAircraftData? data)
    {
        _data = data;
        Refresh();
    }

    public void Refresh()
    {
        ZAircraftContent? content = HasEntity ? ZContentManager.Assets.GetAircraft(_data!.Entity!.Template) : null;
        Show(HasEntity, content?.Name, content?.Description);
        ShowType(_data?.Design?.Label);
        _uiAircraftUnit?.Assign(_data, "", 0);
        _imageTier?.Object.SetActive(HasDesign);
        if (HasDesign && _imageTier != null)
            ZUtility.SetUnitTierSprite(_imageTier, (int)_data!.Design.Tier);
        Say(_textTier, HasDesign ? ZUtility.GetTierShortName(_data!.Design.Tier) : "");
        Say(_textSpeed, Number(_data?.SpeedValue));
        Say(_textArmor, Number(_data?.ArmorValue));
        Say(_textTotalDPS, Number(_data?.TotalDPS));
        _tooltipShowerTier?.SetString(HasDesign ? ZUtility.GetTierFullName(_data!.Design.Tier) : "");
    }

    private string Number(double? value) => NumberTexts.Grouped[HasEntity ? value ?? 0 : 0];
}
