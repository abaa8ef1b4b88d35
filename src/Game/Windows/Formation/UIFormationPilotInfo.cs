/*
 * Draws a pilot, or an empty place, into whichever elements the template has. Assign in the base
 * class stores the data and calls Refresh, which also resets the elements for missing data, so
 * that an instance can be used again for another pilot. Name and picture come from the design's
 * content, level and stars from the entity, which can be missing even when the design is known.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A pilot in their place of the formation.</summary>
public sealed class UIFormationPilotInfo : UIFormationInfo<ZPilotData>
{
    [FromTemplate(Optional = true)] private readonly UIImage? _imageIcon = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _imageSlotIcon = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageType = null;
    [FromTemplate(Optional = true)] private readonly UIRarity? _rarity = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textLevel = null;

    /// <summary>True for the large picture.</summary>
    [FromTemplate] private readonly bool _isLarge = false;

    public override bool HasEntity => Data?.Entity != null;

    public override bool HasDesign => Data?.Design != null;

    /// <summary>Shows the level of another player's pilot, which only the servers know.</summary>
    public void SetPVPViewLevel(int level)
    {
        // Refresh writes the same text, so this has to come after Assign, or the level is
        // overwritten.
        if (_textLevel != null)
            _textLevel.Text = ZUtility.LevelText(level);
    }

    public override void Refresh()
    {
        ZWingmanContent? content = HasDesign ? ZContentManager.Assets.GetWingman(Data!.DesignID) : null;
        if (_imageIcon != null)
        {
            _imageIcon.Object.SetActive(content != null);
            // The new picture is loaded without waiting for it; without this reset the last
            // pilot's could stay until then.
            _imageIcon.OverrideSprite = null;
            if (content != null)
                ZUtility.SetCachedSprite(_imageIcon, _isLarge ? content.HalfPortraitImageAddr : content.SmallImageAddr,
                    setNativeSize: false).Forget($"{this}, {Data!.DesignID}");
        }

        _imageSlotIcon?.SetActive(!HasDesign);
        _imageType?.Object.SetActive(HasDesign);
        if (HasDesign && _imageType != null)
            ZUtility.SetUnitTypeSprite(_imageType, (int)Data!.Design.Label);
        // Without an entity the stars fall back to 0 and the level below to an empty text.
        if (_rarity != null)
            _rarity.Rarity = Data?.Entity?.Star ?? 0;
        if (_textName != null)
            _textName.Text = content?.Name ?? "";
        if (_textLevel != null)
            _textLevel.Text = Data?.Entity is { } entity ? ZUtility.LevelText(entity.Lv) : "";
        ShowRarity(Data?.DesignID ?? 0);
    }
}
