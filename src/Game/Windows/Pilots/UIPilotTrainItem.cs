/*
 * Shows a pilot and switches between the level page and the skill page. Assign sets the mode, lets
 * ShowPilot fill what doesn't depend on chosen manuals, and then SelectPage fills one page and
 * ends in ShowLevel, which draws level, experience and values. ShowPilot must come before
 * ShowLevel, because it makes the _training from which gained experience is turned into a level.
 * After a successful request Refresh fetches the pilot again and goes the same way, keeping mode
 * and page.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// A pilot's details and training: manuals raise the level, other items the two skills. The class has a second template that only shows the
/// details.
/// </summary>
public sealed partial class UIPilotTrainItem : UIGenericWindow, IUpdateHandler
{
    public enum PilotTrainPage
    {
        LEVEL_PAGE,
        SKILL_PAGE,
    }

    /// <summary>The highest level with all stars.</summary>
    public const int PILOT_LEVEL_MAX = Design.GameConfig.HighestPilotLevel;

    private const int Quoted = 810070080;

    [FromTemplate] private readonly UIButton _CloseButton = null!;
    [FromTemplate] private readonly UIText _PilotName = null!;
    [FromTemplate] private readonly UIText _PilotDescription = null!;
    [FromTemplate] private readonly UIImage _PilotTypeImage = null!;
    [FromTemplate] private readonly UIText _PilotType = null!;
    [FromTemplate] private readonly UIImage _PilotPhoto = null!;
    [FromTemplate] private readonly UIText _PilotLevel = null!;
    [FromTemplate] private readonly SceneObject _previewLevelRoot = null!;
    [FromTemplate] private readonly UIText _textPreviewLevel = null!;
    [FromTemplate] private readonly UIText _PilotMaxLevel = null!;
    [FromTemplate] private readonly UIText _PilotExperience = null!;
    [FromTemplate] private readonly UIImage _PreviewExperienceBar = null!;
    [FromTemplate] private readonly UIImage _CurrentExperienceBar = null!;
    [FromTemplate] private readonly UIText _PilotBondLevel = null!;
    [FromTemplate] private readonly UIText _PilotBondExperience = null!;
    [FromTemplate] private readonly UIImage _BondCurrentExperienceBar = null!;
    [FromTemplate] private readonly UIText _textShootingTechniqueValue = null!;
    [FromTemplate] private readonly UIText _textCriticalProbValue = null!;
    [FromTemplate] private readonly UIText _textCriticalMultiplierValue = null!;
    /// <summary>A quotation, in the template that only shows the details.</summary>
    [FromTemplate(Optional = true)] private readonly UIText? _textWords = null;

    [FromTemplate] private readonly SceneObject _tabs = null!;
    [FromTemplate] private readonly UIToggle _LevelButton = null!;
    [FromTemplate] private readonly UIToggle _SkillButton = null!;

    /// <summary>The same sign as on the pilot's card.</summary>
    [FromTemplate] private readonly SceneObject _skillSign = null!;

    [FromTemplate] private readonly SceneObject _LevelPage = null!;
    [FromTemplate] private readonly SceneObject _SkillPage = null!;
    [FromTemplate] private readonly Colour _better = Colour.White;

    private ZPilotData? _selectedPilot;
    /// <summary>
    /// Made from level, experience and level cap in ShowPilot. It doesn't follow the entity, which
    /// lets the count after training start from the old level.
    /// </summary>
    private ZPilotTraining _training;
    private int _MaxPilotLevel;
    /// <summary>
    /// Gained levels for which the three values were last drawn; null makes the next ShowLevel draw
    /// them.
    /// </summary>
    private int? _shownGain;
    private NumberTexts _experienceTexts = NumberTexts.Plain;
    /// <summary>
    /// The need that _experienceTexts was built for. The texts are made anew only when it changes.
    /// </summary>
    private long _experienceNeed;

    /// <summary>True when the window only shows the details.</summary>
    public bool IsOuterWindowMode { get; private set; }

    private WingmanEntity? Entity => _selectedPilot?.Entity;

    /// <summary>
    /// A pilot who hasn't joined has no entity and is shown at level 1.
    /// </summary>
    private int Level => Entity?.Lv ?? 1;

    /// <param name="IsEntityEmpty">True to only show the details, also for a pilot whom the player doesn't know.</param>
    public void Assign(ZPilotData data, bool IsEntityEmpty, bool IsResetDefaultPage)
    {
        // Set first, because RefreshSkillPage and Turn read it while the page is being selected.
        IsOuterWindowMode = IsEntityEmpty;
        ShowPilot(data);
        _tabs.SetActive(!IsEntityEmpty);
        _UpgradeButton.Object.SetActive(!IsEntityEmpty);
        // The details have no tabs, so they open on the skills. Without a reset the open page
        // stays, which is what Refresh needs after an upgrade.
        if (IsResetDefaultPage || IsEntityEmpty)
            SelectPage(IsEntityEmpty ? PilotTrainPage.SKILL_PAGE : PilotTrainPage.LEVEL_PAGE);
        else
            SelectPage(_SkillPage.ActiveSelf ? PilotTrainPage.SKILL_PAGE : PilotTrainPage.LEVEL_PAGE);
    }

    [BoundInTemplate]
    public void SelectPage(PilotTrainPage page)
    {
        bool level = page == PilotTrainPage.LEVEL_PAGE;
        // The pages are switched before the toggles. If setting IsOn raises Changed, Turn then
        // finds the wanted page already active and doesn't call back into this method.
        _LevelPage.SetActive(level);
        _SkillPage.SetActive(!level);
        _LevelButton.IsOn = level;
        _SkillButton.IsOn = !level;
        // The template can call this before a pilot is assigned; then only the tabs and pages are
        // switched.
        if (_selectedPilot == null)
            return;
        if (level)
            FillLevelPage();
        else
            RefreshSkillPage();
        // FillLevelPage has put all sliders to 0, so the preview starts again without any gain.
        ShowLevel(0);
    }

    protected override void OnWindowAwake()
    {
        _CloseButton.Click.Add(Close);
        _LevelButton.Changed.Add(on => Turn(on, PilotTrainPage.LEVEL_PAGE));
        _SkillButton.Changed.Add(on => Turn(on, PilotTrainPage.SKILL_PAGE));
        // The rows must exist before the first Assign, as FillLevelPage only fills those in the
        // list.
        MakeLevelRows();
        foreach (UIPilotTrainSkillItem row in _trainingSkillItemList)
            row.SetOnClickAction(DialogConfirmButtonUpgradeOnClick);
        this.Listen(EGameEvent.RESOURCE_CHANGED, () => // coins from the shop, which opens above this window
        {
            // The event can arrive while the window is hidden or before it has a pilot, and the
            // skill sign needs one.
            if (!Object.ActiveSelf || _selectedPilot == null)
                return;
            ShowSkillSign();
            if (_SkillPage.ActiveSelf)
                RefreshSkillPage();
        });
    }

    private void Turn(bool on, PilotTrainPage page)
    {
        // The comparison is true only when the wanted page isn't the open one. With the level page
        // open, LEVEL_PAGE gives true != true and nothing happens, while SKILL_PAGE gives false !=
        // true and switches. The toggle being turned off is ignored, so one switch isn't handled
        // twice.
        if (on && !IsOuterWindowMode && (page == PilotTrainPage.LEVEL_PAGE) != _LevelPage.ActiveSelf)
            SelectPage(page);
    }

    /// <summary>Updates the pilot after the servers' answer.</summary>
    private void Refresh()
    {
        // Does nothing for a pilot who hasn't joined. The lookup by serial number gives the data
        // after the change.
        if (Entity is { } entity && ZUtility.GetPilotData(entity.SerialNumber) is { } pilot)
            Assign(pilot, IsOuterWindowMode, false);
    }

    private void ShowPilot(ZPilotData pilot)
    {
        _learning?.Kill(); // it counts on from the level that was shown before
        _selectedPilot = pilot;
        // SExp belongs to the stars and fills the bond bar; the level uses Exp, which goes to
        // _training below.
        int star = Entity?.Star ?? 0, exp = Entity?.SExp ?? 0;
        _MaxPilotLevel = ZentorDocument.Instance!.GameConfigs.GetPilotLevelMax(star);
        // Another pilot can have the same gain of 0, and without this reset the last pilot's
        // values would stay.
        _shownGain = null;
        _training = new ZPilotTraining(Level, Entity?.Exp ?? 0, _MaxPilotLevel);

        ZWingmanContent content = ZContentManager.Assets.GetWingman(pilot.DesignID);
        _PilotName.Text = content.Name;
        _PilotDescription.Text = content.Description;
        if (_textWords != null)
            _textWords.Text = LocalizationManager.Format(Quoted, LocalizationManager.Get(content.JoinID));
        ZUtility.SetUnitTypeSprite(_PilotTypeImage, (int)pilot.Design.Label);
        _PilotType.Text = ZUtility.GetAircraftOrPilotType(pilot.Design.Label);
        _PilotPhoto.OverrideSprite = null; // the old picture must not be shown with the new name
        ZUtility.SetCachedSprite(_PilotPhoto, content.FullPortraitImageAddr, false).Forget();
        ShowSkillSign();
        _PilotMaxLevel.Text = star > 0 ? $"/{_MaxPilotLevel}" : ""; // a pilot who hasn't joined can't be trained
        // With 30 of 120 the bar is a quarter full. A need of 0 means no further star, so the bar
        // is full, the highest rank is named and nothing is divided by 0.
        long need = pilot.NextStarNeeds;
        _PilotBondLevel.Text = $"{star}";
        _PilotBondExperience.Text = need > 0
            ? $"{NumberTexts.Grouped[exp]}/{NumberTexts.Grouped[need]}"
            : LocalizationManager.Get(ZDefine.LOCALIZATION_MAX_RANK);
        _BondCurrentExperienceBar.FillAmount = need > 0 ? (float)exp / need : 1;
    }

    /// <summary>
    /// The test for an entity comes first, so a pilot who hasn't joined has no sign and the utility
    /// isn't asked.
    /// </summary>
    private void ShowSkillSign() => _skillSign.SetActive(Entity != null && ZUtility.IsPilotHasAnySkillUpgradable(_selectedPilot!));

    /// <summary>Shows level, experience and values after gaining this experience, with the changes in green.</summary>
    private void ShowLevel(double gained, bool isPaid = false)
    {
        (int level, long exp, long need) = _training.After((long)gained);
        (_, long now, long nowNeed) = _training.After(0);
        // The preview keeps the present level and puts the new one beside it. When paid, the
        // counted level itself is drawn, because the entity already has the final one.
        int more = level - Level;
        _PilotLevel.Text = NumberTexts.Plain[isPaid ? level : Level];
        _previewLevelRoot.SetActive(more > 0 && !isPaid);
        _textPreviewLevel.Text = NumberTexts.Plain[level];
        // This runs in every frame of an animation, and the need changes only with the level, so
        // the format is kept between calls.
        if (need != _experienceNeed)
        {
            _experienceNeed = need;
            _experienceTexts = new NumberTexts($"{{0:N0}}/{NumberTexts.Grouped[need]}");
        }

        _PilotExperience.Text = level >= _MaxPilotLevel ? "-/-" : _experienceTexts[exp];
        float reached = need > 0 ? (float)exp / need : 1;
        // Suppose the pilot has 40 of 100. A gain of 30 leaves this bar at 0.4 and the preview at
        // 0.7. If a gain reaches the next level with 20 of 200, this bar is 0, since none of that
        // level was there before, and the preview is 0.1. Once paid, only this bar is used.
        _CurrentExperienceBar.FillAmount = isPaid ? reached : more > 0 ? 0 : nowNeed > 0 ? (float)now / nowNeed : 1;
        _PreviewExperienceBar.FillAmount = isPaid || gained < 1 ? 0 : reached;
        // The values depend on whole levels, so they are worked out only when the gain changes. A
        // null _shownGain equals no number and always gets past this.
        if (more == _shownGain)
            return;
        _shownGain = more;
        ZUtility.GetPilotAtilityValue(_selectedPilot!, out string technique, out string prob, out string multiplier, more);
        _textShootingTechniqueValue.Text = technique;
        _textCriticalProbValue.Text = prob;
        _textCriticalMultiplierValue.Text = multiplier;
        _textShootingTechniqueValue.Colour = _textCriticalProbValue.Colour = _textCriticalMultiplierValue.Colour =
            more > 0 ? _better : Colour.White;
    }
}
