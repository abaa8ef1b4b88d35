using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of the details of the item that is selected in a list. Without one, a placeholder is shown.</summary>
public abstract class UIInfo : Component
{
    [FromTemplate(Optional = true)] private readonly SceneObject? _goNoInfo = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goInfo = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textDesc = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageType = null;
    [FromTemplate(Optional = true)] private readonly TooltipShower? _tooltipShowerType = null;

    protected void Show(bool known, string? name, string? desc)
    {
        _goNoInfo?.SetActive(!known);
        _goInfo?.SetActive(known);
        Say(_textName, name);
        Say(_textDesc, desc);
    }

    /// <param name="label">Type of an aircraft or pilot; null hides it.</param>
    protected void ShowType(AirplaneLabel? label)
    {
        _imageType?.Object.SetActive(label != null);
        if (label is { } type && _imageType != null)
            ZUtility.SetUnitTypeSprite(_imageType, (int)type);
        _tooltipShowerType?.SetString(label is { } known ? ZUtility.GetAircraftOrPilotType(known) : "");
    }

    protected static void Say(UIText? label, string? text)
    {
        if (label != null)
            label.Text = text ?? "";
    }
}
