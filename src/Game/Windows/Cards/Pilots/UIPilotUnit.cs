/*
 * Draws a pilot card from a pilot, a user name and the current flags. Assign stores the first two
 * and calls Refresh, which fills the parts that the flags allow, so flags have to be set before
 * Assign. A pilot may have a design but no entity; then level 1 and star 0 stand in. The level can
 * also be changed alone, at once or with an animation, without touching the stored pilot.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The card of a pilot, for all lists and questions. Flags tell which parts are shown.</summary>
public sealed partial class UIPilotUnit() : UIUnit<UIPilotUnit.GoFlag>(FLAG_NORMAL)
{
    /// <summary>
    /// The growth is in units of font size; the seconds are for each half of the effect.
    /// </summary>
    private const float LevelUpGrowth = 10, LevelUpSeconds = 0.3f;

    [FromTemplate] private readonly UIType _uiType = UIType.Normal;
    [FromTemplate(Optional = true)] private readonly UIRarity? _rarity = null;
    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageType = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textLevel = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textDesc = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textTotlaDPS = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goSelectedUserNameRoot = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textSelectedUserName = null;
    [FromTemplate(Optional = true)] private readonly SceneObject? _goEquippedUserNameRoot = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textEquippedUserName = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textBondLevel = null;
    [FromTemplate(Optional = true)] private readonly UIText? _textBondExp = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _imageBondExpBar = null;
    [FromTemplate(Optional = true)] private readonly UIImage? _frame = null;

    /// <summary>From common to legendary.</summary>
    [FromTemplate(Optional = true)] private readonly Sprite[] _frames = [];

    /// <summary>
    /// Size at rest, read once at creation. The effect aims at this and not at the current size, so
    /// effects that overlap do not make the text grow further each time.
    /// </summary>
    private float _levelFontSize;
    private ZPilotData? _data;
    private string _userName = "";

    public bool HasEntity => _data?.Entity != null;

    public bool HasDesign => _data?.Design != null;

    protected override GoFlag FlagOfPlace => GetDisplayableGoFlagByUIType(_uiType);

    /// <param name="userName">Name of the pilot's place in a fleet, as "Wingman 1"; empty for none.</param>
    public void Assign(ZPilotData? data, string userName)
    {
        _data = data;
        _userName = userName;
        Refresh();
    }

    /// <summary>Shows another level until the next <see cref="Assign"/>.</summary>
    public void AssignLevel(int level)
    {
        if (_textLevel != null)
            _textLevel.Text = NumberTexts.Plain[level];
    }

    /// <summary>
    /// The intersection keeps a sort type from showing a part that this place does not allow. A
    /// Normal card sorted by TotalDPS keeps only icon and rarity.
    /// </summary>
    public void SetDisplayableGoFlags(UIPilotTesselGridAdapter.SortType sortType) =>
        SetGoFlag(GetDisplayableGoFlagBySortType(sortType) & GetDisplayableGoFlagByUIType(_uiType));

    /// <summary>
    /// Parts whose flag is off are mostly skipped and keep their old content, so call this again
    /// after switching a flag on.
    /// </summary>
    public void Refresh()
    {
        ZWingmanContent? content = HasDesign ? ZContentManager.Assets.GetWingman(_data!.DesignID) : null;
        // The image loads without being awaited; the rest of the card is filled meanwhile. Without
        // a design the ID is 0.
        if (Has(GoFlag.Icon))
            ZUtility.SetImageAsync(_imageIcon, HasDesign ? _data!.DesignID : 0).Forget();
        // The frame has no flag; it depends only on the design and on the template having one.
        if (_frame != null && HasDesign)
            _frame.Sprite = ZUtility.FrameOf(_data!.DesignID, _frames);
        // Only the first name in the bar, where cards are small.
        Say(GoFlag.Name, _textName, _uiType == UIType.Bar ? content?.Name.Split(' ', '・', '‧')[0] ?? "" : content?.Name ?? "");
        Say(GoFlag.Desc, _textDesc, content?.Description ?? "");
        // The rarity display gets the pilot's star, not the rarity of the design.
        if (Has(GoFlag.Rarity) && _rarity != null)
            _rarity.Rarity = _data?.Entity?.Star ?? 0;
        if (Has(GoFlag.Level))
            AssignLevel(_data?.Entity?.Lv ?? 1);
        if (Has(GoFlag.Type) && HasDesign && _imageType != null)
            ZUtility.SetUnitTypeSprite(_imageType, (int)_data!.Design.Label);
        // Both labels get the same name; the flags decide which of them applies.
        SayUser(GoFlag.Selected, _goSelectedUserNameRoot, _textSelectedUserName, _userName);
        SayUser(GoFlag.Equipped, _goEquippedUserNameRoot, _textEquippedUserName, _userName);
        Say(GoFlag.TotalDPS, _textTotlaDPS, NumberTexts.Grouped[_data?.TotalDPS ?? 0]);
        if (Has(GoFlag.Bond) && HasDesign)
            ShowBond();
    }

    /// <summary>Animates a change of the level.</summary>
    public void PlayLvEffect(int lv) => SwellLevel(lv).Forget();

    protected override void OnCreated()
    {
        // Has to be read before any effect runs, or an enlarged size would become the size at
        // rest.
        _levelFontSize = _textLevel?.FontSize ?? 0;
        base.OnCreated();
    }

    /// <summary>Shows the bond. At the highest star the bar stays as it is.</summary>
    private void ShowBond()
    {
        // Only the design is sure to exist here, as Refresh checks it; without an entity both
        // values are 0.
        int star = _data!.Entity?.Star ?? 0, exp = _data.Entity?.SExp ?? 0;
        if (star >= _data.Design.StarInfo.Count)
            return;
        long need = _data.NextStarNeeds;
        Say(GoFlag.Bond, _textBondLevel, $"{star}");
        Say(GoFlag.Bond, _textBondExp, $"{NumberTexts.Grouped[exp]} / {NumberTexts.Grouped[need]}");
        // With 30 of 120 points the bar is a quarter full. A need of 0 fills it and avoids a
        // division by zero.
        if (_imageBondExpBar != null)
            _imageBondExpBar.FillAmount = need > 0 ? (float)exp / need : 1;
    }

    /// <summary>
    /// A size of 24 grows to 34 in 0.3 seconds, then the new number appears and the text shrinks
    /// back to 24 in another 0.3 seconds.
    /// </summary>
    private async Task SwellLevel(int lv)
    {
        if (_textLevel is not { } text)
            return;
        Tween.To(() => text.FontSize, size => text.FontSize = size, _levelFontSize + LevelUpGrowth, LevelUpSeconds, text);
        await Wait.Seconds(LevelUpSeconds);
        // The card may be gone after the wait, for example when its window was closed.
        if (!text.Exists())
            return;
        AssignLevel(lv);
        Tween.To(() => text.FontSize, size => text.FontSize = size, _levelFontSize, LevelUpSeconds, text);
    }
}
