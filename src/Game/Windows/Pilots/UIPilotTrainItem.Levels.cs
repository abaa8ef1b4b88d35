/*
 * Lets the player choose manuals with sliders, previews the experience they give and, once
 * confirmed, spends them and counts the level up. A changed row calls checkLevelBooksToUpgrade,
 * which limits the rows anew and sets a target that OnUpdateManaged approaches frame by frame. The
 * button opens a confirming window, whose callback runs traingingLevel: it sends the manuals and
 * then plays the count as a tween. Both animations draw through ShowLevel, so the preview has to
 * stop before the count starts. MakeLevelRows must have run before FillLevelPage can fill the
 * rows.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;
using Time = Zentor.Engine.Time;

namespace Zentor.Game.Windows;

// Raises a pilot's level by manuals. Their effect is shown before they are spent.
public sealed partial class UIPilotTrainItem
{
    private const long ChooseManuals = 810070062;

    private const float PreviewSeconds = 0.5f, LevelUpSeconds = 0.5f, SwollenLevel = 1.5f, SwellSeconds = 0.25f;

    /// <summary>Each further level makes the count longer, up to a limit.</summary>
    private const float NextLevelSeconds = 0.12f, LongestSeconds = 2.5f;

    [FromTemplate] private readonly UIButton _UpgradeButton = null!;

    /// <summary>Inactive sample of a row. There is a copy for each kind of manual.</summary>
    [FromTemplate] private readonly UIPilotTrainLevelItem _levelRow = null!;

    [FromTemplate] private readonly UIScrollView _manuals = null!;
    [FromTemplate] private readonly SceneObject _noManuals = null!;

    /// <summary>What to do here, or why this pilot can't learn more.</summary>
    [FromTemplate] private readonly UIText _manualsHint = null!;
    [FromTemplate] private readonly UIEffectPlayer _uiEffectPlayer = null!;

    /// <summary>Stars that burst out behind the pilot after a new level.</summary>
    [FromTemplate] private readonly UIEffectPlayer _joy = null!;

    private readonly List<UIPilotTrainLevelItem> _trainingLevelItemList = [];
    private bool _isFilling;

    /// <summary>Counts new levels up. The manuals in the list are already used then.</summary>
    private Tween? _learning;

    // The preview is animated here and not by tweens, because a slider changes it all the time and tweens would make garbage.
    private double _previewFrom, _previewTo, _previewBegan, _shownExperience;

    /// <summary>
    /// Read from the sliders at each call. Two manuals worth 100 and one worth 500 give 2 * 100 + 1
    /// * 500 = 700.
    /// </summary>
    private double ChosenExperience
    {
        get
        {
            double sum = 0;
            foreach (UIPilotTrainLevelItem row in _trainingLevelItemList)
                sum += row.Worth * row.Count;
            return sum;
        }
    }

    private bool IsAtCap => Level >= _MaxPilotLevel;

    public void OnUpdateManaged()
    {
        // Equal values mean that the preview is at rest. Setting both to the same number is
        // therefore how other methods stop it.
        if (_shownExperience == _previewTo || _selectedPilot == null)
            return;
        // From 0 to 1000, a quarter of a second gives passed = 0.5, which OutQuad turns into 0.75,
        // so 750 is shown. At the end the target itself is assigned, because a rounded sum might
        // never equal it and the test above would not stop the updates.
        float passed = Math.Min((float)(Time.RealNow - _previewBegan) / PreviewSeconds, 1);
        _shownExperience = passed >= 1 ? _previewTo : _previewFrom + (_previewTo - _previewFrom) * Ease.OutQuad.At(passed);
        ShowLevel(_shownExperience);
    }

    protected override void OnWindowEnable()
    {
        UpdateManager.Add(this);
        _manuals.VerticalPosition = 1; // the last pilot's may have been scrolled
    }

    protected override void OnWindowDisable()
    {
        UpdateManager.Remove(this);
        _learning?.Kill();
    }

    private void MakeLevelRows()
    {
        // Goes through the design table and not the player's items, so a kind that the player
        // lacks has a row too and can be filled later without new copies.
        foreach ((long id, Item item) in ZentorDocument.Instance!.Items)
        {
            if (item.Type != ItemType.TrainingManual)
                continue;
            UIPilotTrainLevelItem row = _levelRow.Copy();
            row.Object.Name = $"Manual_{id}";
            row.Object.SetActive(true);
            row.SetManual(id, item.Value);
            row.SetOnClickAction(checkLevelBooksToUpgrade);
            _trainingLevelItemList.Add(row);
        }

        _UpgradeButton.Click.AddOnce(UpgradeButtonOnClick);
    }

    private void FillLevelPage()
    {
        List<ZItemData> manuals = ZUtility.GetOwnedItemByType(ItemType.TrainingManual);
        // Calls from the rows are ignored while they are filled. Some would still hold the last
        // pilot's choice, and their sum would start a wrong preview.
        _isFilling = true;
        foreach (UIPilotTrainLevelItem row in _trainingLevelItemList)
            row.Assign(manuals.Find(manual => manual.DesignID == row.ItemDesignID));
        _isFilling = false;
        bool hasSome = manuals.Exists(manual => manual.Count > 0);
        _noManuals.SetActive(!hasSome);
        _manualsHint.Object.SetActive(hasSome || IsAtCap);
        // Three cases: below the cap the player is asked to choose; at the cap of the present
        // star, but under PILOT_LEVEL_MAX, the level limit is explained; at PILOT_LEVEL_MAX
        // nothing is left to gain.
        _manualsHint.TextID = !IsAtCap ? ChooseManuals
            : Level < PILOT_LEVEL_MAX ? ZDefine.LOCALIZATION_PILOT_LEVEL_MAX_MESSING
            : ZDefine.LOCALIZATION_MAX_RANK;
        _shownExperience = _previewTo = 0;
        LimitRows();
    }

    /// <summary>Limits the manuals to the experience that the pilot can still gain.</summary>
    private void LimitRows()
    {
        // Each row is limited by what the other rows already give. With 3 manuals worth 100 and 1
        // worth 500, chosen is 800, and the first row is measured against 800 - 300 = 500.
        // Math.Max with the row's own count keeps a choice already made from being cut by this
        // pass.
        double chosen = ChosenExperience;
        foreach (UIPilotTrainLevelItem row in _trainingLevelItemList)
            row.SetItemUseMax(IsAtCap ? 0 : Math.Max(row.Count, _training.MostOf(row.Worth, chosen - row.Worth * row.Count)));
        // The button also stays off while the count runs, since the manuals in the rows are spent
        // by then.
        _UpgradeButton.Interactable = chosen > 0 && !IsAtCap && _learning is not { IsActive: true };
    }

    private void checkLevelBooksToUpgrade()
    {
        if (_isFilling)
            return;
        LimitRows();
        // Starts from the value on screen and not from the last target, so dragging a slider in
        // mid-animation doesn't make the bar jump.
        _previewFrom = _shownExperience;
        _previewTo = ChosenExperience;
        _previewBegan = Time.RealNow;
    }

    private async Task UpgradeButtonOnClick()
    {
        UIPilotTrainLevelItem[] chosen = [.. _trainingLevelItemList.Where(row => row.Count > 0)];
        double experience = ChosenExperience;
        await UIWindowManager.Instance!.OpenWindow<UIMaterialConsumedConfirmWindow>(window =>
        {
            window.SetWindowTitle(LocalizationManager.Get(ZDefine.LOCALIZATION_UPGRADE_CONFIRM_LEVELUP),
                LocalizationManager.Get(ZDefine.LOCALIZATION_PILOT_TRAINING_LEVEL_CONFIRM_MESSING));
            window.SetMessage(true, LocalizationManager.Format(ZDefine.LOCALIZATION_PILOT_TRAINING_LEVEL_GAIN_EXPERIENCE,
                NumberTexts.Grouped[(long)experience]));
            window.SetCoin(false, 0);
            window.SetStone(false, 0);
            window.AssignItem(true, [.. chosen.Select(row => row.ItemDesignID)],
                [.. chosen.Select(row => row.Count)], [.. chosen.Select(row => row.ItemAmount)]);
            // Nothing is spent until this callback. traingingLevel reads the rows again instead of
            // using the arrays made here.
            window.SetOnClickAction(_ => traingingLevel().Forget());
        });
    }

    private async Task traingingLevel()
    {
        RewardItem[] manuals = [.. _trainingLevelItemList.Where(row => row.Count > 0).Select(row => new RewardItem(row.Stack, row.Count))];
        if (manuals.Length == 0 || Entity is not { } pilot)
            return;
        // Experience and level are read before the request, because its answer changes the entity
        // and Refresh later sets the rows to 0.
        double experience = ChosenExperience;
        int before = pilot.Lv;
        // The window may have been destroyed during the request, so it is checked before any field
        // is drawn.
        if (!(await ZClient.Instance!.WingmanGiveExp(pilot.SerialNumber, manuals)).Succeed() || !this.Exists())
            return;
        if (pilot.Lv > before)
            QVAnalytics.LogWingmanLevelUp(pilot.SerialNumber, QVAnalytics.LevelUpSourceType.TrainingCenter);
        _previewTo = _shownExperience; // stops the preview
        int shown = before;
        bool isSeen = false;
        _UpgradeButton.Interactable = false;
        AudioManager.PlaySound("counting");
        // Animates the same steps again from the pilot's old level, now for the saved values.
        float seconds = Math.Min(LevelUpSeconds + NextLevelSeconds * Math.Max(pilot.Lv - before - 1, 0), LongestSeconds);
        // Five new levels count for 0.5 + 0.12 * 4 = 0.98 seconds; from 18 levels on the limit of
        // 2.5 applies. _training still starts at the old level here, as ShowPilot replaces it only
        // on Refresh.
        _learning = Tween.Count(0, experience, seconds, value =>
        {
            ShowLevel(value, isPaid: true);
            // One step of the tween can pass several levels. Comparing with the last shown level
            // gives one sound and one swelling for such a step.
            if (_training.After((long)value).Level is var level && level > shown)
            {
                shown = level;
                AudioManager.PlaySound(level < pilot.Lv ? "tap" : "levelup"); // a fanfare for each would be a din
                // Ends the previous swelling first, or two tweens would set the scale at once when
                // levels follow quickly.
                Tween.KillAll(_PilotLevel.Object);
                _PilotLevel.Rect.LocalScale = new(SwollenLevel);
                _PilotLevel.Rect.ScaleTo(1, SwellSeconds).Ease(Ease.OutQuad).Unscaled();
            }
        }, this).Unscaled().OnComplete(() => isSeen = true);
        // isSeen is set only by OnComplete. A count killed by closing the window or showing
        // another pilot thus brings no effects or message.
        await _learning.Task;
        if (isSeen)
            Congratulate(pilot, before);
        new ZentorEventTrainingPilotTrainedLevelArgs().SendEvent();
    }

    private void Congratulate(WingmanEntity pilot, int before)
    {
        if (pilot.Lv > before)
        {
            _uiEffectPlayer.Play();
            _joy.Play();
        }

        // Refresh comes before the test because it works out _MaxPilotLevel again and empties the
        // rows. The message is for a pilot stopped by the stars, not for one at the highest level.
        Refresh();
        if (pilot.Lv == _MaxPilotLevel && pilot.Lv < PILOT_LEVEL_MAX)
            ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
            {
                ButtonMode = UIMessageWindow.ButtonMode.Confirm,
                Title = LocalizationManager.Get(ZDefine.LOCALIZATION_PILOT_LEVEL_MAX_TITLE),
                Msg = LocalizationManager.Get(ZDefine.LOCALIZATION_PILOT_LEVEL_MAX_MESSING),
            });
    }
}
