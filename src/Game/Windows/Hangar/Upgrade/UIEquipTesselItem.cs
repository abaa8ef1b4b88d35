/*
 * Presents one level of an aircraft part and adapts to whether it is reached, next in line or
 * still locked. OnCreated connects the buttons once; their handlers look up Data at the time of
 * the tap, so they work for whichever item is shown. Show and the event RESOURCE_CHANGED both run
 * RefreshComponentInfo for the slots and RefreshEquipDetail for the rest. RefreshEquipDetail
 * derives the status from the part's current level, and then updates the pictures, the values, and
 * either the prices or the countdown.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A level of a part: its state, price, remaining time and slots. Taps are passed on to the window through the item.</summary>
public sealed partial class UIEquipTesselItem : ZTesselItem<ZEquipGridItemData>
{
    /// <summary>The state. Frames and name plates are in the same order.</summary>
    public enum EquipStatus
    {
        /// <summary>
        /// Also used for a level that can't be upgraded to yet; the locked object then tells the
        /// two apart.
        /// </summary>
        Upgraded = 0,
        Upgradable = 1,
        /// <summary>
        /// The level is reached and its filled slots equal its slot count, which also holds for 0
        /// of 0.
        /// </summary>
        FullUpgraded = 2,
    }

    private const string CompleteNode = "Hangar.Upgrade.CD.Complete.{0}";

    /// <summary>First text of the parts' units, in the parts' order.</summary>
    private const int Units = 810003752;

    /// <summary>Text for additional shots, which explain a large rise in damage.</summary>
    private const int MoreShots = 810003763;

    [FromTemplate] private readonly SceneObject _goEquipLocked = null!;
    [FromTemplate] private readonly UIText _textEquipUnlockHint = null!;
    [FromTemplate] private readonly UIText _textEquipName = null!;
    [FromTemplate] private readonly UIText _textEquipLevel = null!;
    [FromTemplate] private readonly UIText _textEquipDesc = null!;
    [FromTemplate] private readonly SceneObject[] _goEquipInfoFrames = null!;
    [FromTemplate] private readonly UIImage _imageEquipNamePlate = null!;
    [FromTemplate] private readonly Sprite[] _imageEquipNamePlateRes = null!;
    [FromTemplate] private readonly UIImage _imageEquipBeforeUpgrade = null!;
    [FromTemplate] private readonly UIImage _imageEquipNewPart = null!;
    [FromTemplate] private readonly UIImage _imageEquipUpgraded = null!;
    [FromTemplate] private readonly UIHighlight _uiHighlightUpgradeComplete = null!;

    /// <summary>Effects by part. The last one is also used for the remaining parts.</summary>
    [FromTemplate] private readonly UIEffectPlayer[] _uiEffectPlayerList = [];

    // Value of the part at this level, and the difference to the previous level if this one isn't reached yet.
    [FromTemplate] private readonly SceneObject _goGain = null!;
    [FromTemplate] private readonly UIText _textValueBefore = null!;
    [FromTemplate] private readonly UIText _textValue = null!;
    [FromTemplate] private readonly UIText _textUnit = null!;

    /// <summary>Hint that the part is already above this level.</summary>
    [FromTemplate] private readonly UIText _textEarlier = null!;

    /// <summary>
    /// Pulse of the new part's picture. It repeats without end, so it has to be killed before
    /// another starts and when the item is destroyed.
    /// </summary>
    private Tween? _imageTween;
    /// <summary>
    /// Colour that the value text had at first, kept because ShowGain overwrites it for past
    /// levels.
    /// </summary>
    private Colour? _valueInk;

    /// <summary>Unit of a part's value. All weapons have the same.</summary>
    public static string UnitOf(EAirplaneEquipmentType part) =>
        LocalizationManager.Get(Units + Math.Min((int)part, (int)EAirplaneEquipmentType.EAirplaneEquipmentType_Gun));

    /// <summary>
    /// Plays nothing while an upgrade of the part is running, that is, unless its end time is -1.
    /// </summary>
    public void PlayEffect()
    {
        if (Data is { AircraftData: { } aircraft } data
            && aircraft.GetEquipmentUpgradeCD(data.EquipType) == -1 && _uiEffectPlayerList.Length > 0)
        {
            // With three effects, part 1 plays effect 1, and part 5 plays Math.Min(5, 2) = 2, the
            // last one.
            _uiEffectPlayerList[Math.Min((int)data.EquipType, _uiEffectPlayerList.Length - 1)].Play();
        }
    }

    public string GetEquipmentName() => Data?.AircraftData is not { } aircraft ? ""
        : $"{ZContentManager.Assets.GetAircraft(aircraft.DesignID).Name} {ZUtility.GetEquipmentCategoryName((int)Data.EquipType)}";

    protected override void OnCreated()
    {
        base.OnCreated();
        _btnUpgradeCoin.Click.Add(ButtonUpgradeCoinOnClick);
        _btnUpgradeStone.Click.Add(ButtonUpgradeStoneOnClick);
        _btnUpgradeItem.Click.Add(ButtonUpgradeItemOnClick);
        _btnUpgradeSpeedUp.Click.Add(ButtonSpeedUpOnClick);
        _btnUpgradeComplete.Click.Add(() => Data?.BtnCompleteOnClickAction?.Invoke(this));
        for (int i = 0; i < _componentsItemList.Length; i++)
        {
            // A copy for each pass. The lambda would otherwise share the loop variable, which
            // equals the array's length by the time of a tap.
            int slot = i;
            _componentsItemList[i].SetOnClickAction(_ => Data?.BtnComponentOnClickAction?.Invoke(slot, _componentsItemList));
        }

        _btnAutoInstallComponents.Click.Add(() => Data?.BtnAutoInstallCompontentsOnClickAction?.Invoke(_componentsItemList));
        _btnNextLevel.Click.Add(() => Data?.BtnNextLevelOnClickAction?.Invoke());
        _btnAutoInstallComponentsFully.Click.Add(() => Data?.BtnAutoInstallCompontentsFullyOnClickAction?.Invoke(_componentsItemList));
        // Prices, the flags for "enough" and the fillable slots depend on what the player owns, so
        // both halves are redrawn.
        this.Listen(EGameEvent.RESOURCE_CHANGED, () =>
        {
            RefreshComponentInfo();
            RefreshEquipDetail();
        });
    }

    protected override void OnDestroyed()
    {
        _imageTween?.Kill();
        base.OnDestroyed();
    }

    protected override void Show(ZEquipGridItemData item)
    {
        RefreshComponentInfo();
        RefreshEquipDetail();
        _uiHighlightUpgradeComplete.Assign(string.Format(CultureInfo.InvariantCulture, CompleteNode, item.Level));
    }

    private void RefreshEquipDetail()
    {
        // Without an aircraft and its entity the display stays as it was.
        if (Data is not { AircraftData: { Entity: not null } aircraft } data)
            return;
        EAirplaneEquipmentType part = data.EquipType;
        int now = aircraft.GetEquipmentLevel(part), level = data.Level;
        // Only the level right after the current one can be upgraded to: at level 3 that is 4,
        // while 5 stays locked even if its other conditions are met. The unlock check stands first
        // so that hint is assigned in every case.
        bool isUpgraded = level <= now, isUpgradable = aircraft.IsEquipmentUnlocked(part, level, out string hint) && level == now + 1;
        EquipStatus status = isUpgraded
            ? aircraft.GetAllSlotCount(part, level) == aircraft.GetFilledSLotCount(part, level)
                ? EquipStatus.FullUpgraded
                : EquipStatus.Upgraded
            : isUpgradable ? EquipStatus.Upgradable : EquipStatus.Upgraded;
        // The status serves as the index, so the frames and name plates must keep the order of the
        // enum.
        for (int i = 0; i < _goEquipInfoFrames.Length; i++)
            _goEquipInfoFrames[i].SetActive(i == (int)status);
        _imageEquipNamePlate.Sprite = _imageEquipNamePlateRes[(int)status];

        ZEquipContent content = ZContentManager.Assets.GetEquip((int)part, level);
        _textEquipName.Text = GetEquipmentName();
        _textEquipLevel.Text = ZUtility.LevelText(level);
        // Compares with the level below. The note is added when shots rise from a number above 0,
        // for example from 1 to 2, and not when there were none before.
        long shots = aircraft.CountShots(part, level), before = aircraft.CountShots(part, level - 1);
        _textEquipDesc.Text = before > 0 && shots > before
            ? $"{content.Description}\n{LocalizationManager.Format(MoreShots, shots, before)}"
            : content.Description;
        ShowPictures(content, isUpgraded, isUpgradable);
        ShowGain(aircraft, part, level);

        _goEquipLocked.SetActive(!isUpgraded && !isUpgradable);
        // A hint from the unlock check takes precedence. Otherwise the text names the level before
        // this one: level 5 asks for level 4.
        if (!isUpgraded && !isUpgradable)
            _textEquipUnlockHint.Text = hint.Length > 0 ? hint
                : LocalizationManager.Format(ZDefine.LOCALIZATION_EQUIPMENT_UNLOCK_HINT,
                    ZUtility.GetEquipmentCategoryName((int)part), level - 1);

        // Set before the calls below, because the countdown and the stone price are calculated
        // from it.
        _upgradeCD = aircraft.GetEquipmentUpgradeCD(part);
        _goEquipUpgradeOptions.SetActive(_upgradeCD == -1 && isUpgradable);
        // The row of the current level holds the price of the next, hence now and not level.
        if (_upgradeCD == -1 && isUpgradable)
            ShowPrices(aircraft.GetEquipmentLvInfo(part, now));
        // Stopped in any case, so that a countdown from an earlier refresh can't go on changing
        // the buttons and the bar. ShowRemainSecond starts it afresh if needed.
        _textUpgradeRemainSeconds.Stop();
        _goEquipUpgradingInfo.SetActive(_upgradeCD != -1 && isUpgradable);
        if (_upgradeCD != -1 && isUpgradable)
            ShowRemainSecond(aircraft.GetEquipmentLvInfo(part, now));
        ShowAutoInstall(isUpgraded);
    }

    /// <summary>Shows the part's picture. During an upgrade, the new part's picture fades in and out over the old one's.</summary>
    private void ShowPictures(ZEquipContent content, bool isUpgraded, bool isUpgradable)
    {
        // The old pulse may have stopped halfway through fading, so the alpha is restored as well.
        _imageTween?.Kill();
        _imageTween = null;
        _imageEquipNewPart.Alpha = 1;
        _imageEquipBeforeUpgrade.Object.SetActive(!isUpgraded);
        _imageEquipNewPart.Object.SetActive(!isUpgraded);
        _imageEquipUpgraded.Object.SetActive(isUpgraded);
        if (isUpgraded)
        {
            Load(_imageEquipUpgraded, content.AfterUpgradeImageAddr);
            return;
        }

        Load(_imageEquipBeforeUpgrade, content.BeforeUpgradeImageAddr);
        Load(_imageEquipNewPart, content.NewPartImageAddr);
        // Pulses for the next level whether or not an upgrade has started; a locked level shows
        // both pictures without it.
        if (isUpgradable)
            _imageTween = _imageEquipNewPart.FadeTo(0, 1).Unscaled().Repeat(thereAndBack: true);

        static void Load(UIImage image, AssetReferenceSprite picture)
        {
            image.OverrideSprite = null;
            ZUtility.SetCachedSprite(image, picture, false).Forget();
        }
    }

    /// <summary>Shows what the level adds, calculated like the bars above.</summary>
    private void ShowGain(ZAircraftData aircraft, EAirplaneEquipmentType part, int level)
    {
        // Both values use the present fire control level, so for the other parts the difference
        // comes from the part's own level.
        int fireControl = aircraft.GetEquipmentLevel(EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl);
        int now = aircraft.GetEquipmentLevel(part);
        bool isToCome = level > now, isPast = level < now;
        _goGain.SetActive(isToCome);
        // Compares with the level directly below and not with the current one: at level 3, the
        // page of level 5 shows the values of 4 and 5.
        _textValueBefore.Text = isToCome ? Value(level - 1) : "";
        _textValue.Text = Value(level);
        // Read once, before the first change of colour. Reading it again later could take the
        // unit's colour, set for a past level, as the normal one.
        _valueInk ??= _textValue.Colour;
        _textValue.Colour = isPast ? _textUnit.Colour : _valueInk.Value;
        _textEarlier.Object.SetActive(isPast);
        _textUnit.Text = UnitOf(part);

        string Value(int at)
        {
            double value = aircraft.GetEquipmentValueOrDPS(part, at, fireControl, false, out _);
            return PartFigures.Write(value, PartFigures.PlacesOf(part, value));
        }
    }
}
