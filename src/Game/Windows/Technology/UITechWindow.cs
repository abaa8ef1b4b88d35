/*
 * Runs the workshop: it lists drops and special equipment, asks before an upgrade, and animates
 * the technology level. Refresh is the centre; it runs when the window is enabled, on changes of
 * resources and items, and after an upgrade. It calls ShowLevel for the bar and assigns the cells,
 * while newly unlocked equipment goes through Greet first. A click leads to Ask, whose
 * confirmation sends the upgrade to the server, and success ends in Celebrate. The shown level and
 * experience are kept apart from the account's, so that the bar can run from the old values to the
 * new.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The workshop. Special equipment and drops can be upgraded here, which also raises the technology level.</summary>
public sealed partial class UITechWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly UIText _textTechLevel = null!;
    [FromTemplate] private readonly UIText _textTechExpValue = null!;
    [FromTemplate] private readonly UIImage _imageTechExpBar = null!;
    [FromTemplate] private readonly UIImage _cog = null!;
    [FromTemplate] private readonly UIEffectPlayer _uiEffectPlayerTechLevelUp = null!;

    [FromTemplate] private readonly UIScrollView[] _lists = null!;

    /// <summary>Inactive samples of the cells for both lists.</summary>
    [FromTemplate] private readonly UITechBoosterItem _uiTechBoosterItemRes = null!;

    [FromTemplate] private readonly UITechSpEquipItem _uiTechSpEquipItemRes = null!;

    /// <summary>Seconds of the bar's animation. The animation for a newly unlocked item waits as long.</summary>
    [FromTemplate] private readonly float _waitEquipmentUnlockedDruation = 0.5f;

    /// <summary>
    /// Cells are reused by position and added only when a list grows. The click action is bound
    /// once and reads the cell's current Data.
    /// </summary>
    private readonly List<UITechBoosterItem> _uiTechBoosterItemList = [];
    private readonly List<UITechSpEquipItem> _uiTechSpEquipItemList = [];
    private Tween? _rolling;
    /// <summary>
    /// No frame has this number, so the first update always runs.
    /// </summary>
    private int _lastRefreshFrameCount = -1;
    /// <summary>
    /// True while Greet plays, so that only one unlocking is shown at a time.
    /// </summary>
    private bool _isGreeting;

    /// <summary>Level and experience that are shown; 0 at first.</summary>
    private long _curTechLevel, _curTechExp;

    private static Account Player => ZClient.Account!;

    /// <summary>Experience for the next level; -1 at the last level, 0 for one that doesn't exist.</summary>
    public static long GetTechExpNeeded(long level) =>
        ZentorDocument.Instance!.TechnologyCenters.GetValueOrDefault(ZDefine.TABLE_TECH_EXP_START_INDEX + level)?.NextLVExp ?? 0;

    /// <summary>Total experience: that of all earlier levels, and that of the current one.</summary>
    public static long GetTotalTechExp(long level, long exp)
    {
        // If levels 1 and 2 need 100 and 200, then level 3 with 50 gives 50 + 100 + 200 = 350. The
        // loop also ends at a level without a next one, whose -1 must not be added.
        for (long at = 1; at < level && GetTechExpNeeded(at) is >= 0 and var need; at++)
            exp += need;
        return exp;
    }

    /// <summary>Splits total experience into level and experience.</summary>
    public static (long Level, long Exp) GetTechLevelTechExp(long total)
    {
        // Reverses GetTotalTechExp: with needs of 100, 200 and 300, a total of 350 becomes 250,
        // then 50, which is level 3 with 50. Exactly 100 is already level 2 with 0. The last
        // level's -1 stops the loop and leaves the rest as experience. The limit by the number of
        // rows is needed because a level that doesn't exist needs 0, which any total would pass
        // without end.
        long level = 1;
        for (int last = ZentorDocument.Instance!.TechnologyCenters.Count;
            level <= last && GetTechExpNeeded(level) is >= 0 and var need && total >= need; level++)
        {
            total -= need;
        }

        return (level, total);
    }

    public override Task GoBack() => ZLobbyModule.CloseInTheDark(this);

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(GoBack);
        this.Listen(EGameEvent.RESOURCE_CHANGED, Refresh);
        this.Listen(EGameEvent.ITEM_ENTITY_CHANGED, Refresh);
    }

    protected override void OnWindowEnable()
    {
        Refresh();
        foreach (UIScrollView list in _lists)
            list.HorizontalPosition = 0; // may have been scrolled at the last visit
        // Hidden at once, because a remark from the last visit may still be visible; Speak fades
        // it in again.
        _speech.Alpha = 0;
        Speak(Greeting, Greetings).Forget();
    }

    /// <summary>Updates the window once, because an upgrade sends several events.</summary>
    private void Refresh()
    {
        // An inactive window can skip this, because enabling it updates it anyway. Of several
        // calls in one frame only the first does the work.
        if (!Object.ActiveSelf || _lastRefreshFrameCount == Engine.Time.Frame)
            return;
        _lastRefreshFrameCount = Engine.Time.Frame;
        ShowLevel();
        List<ZBattleItemData> items = ZUtility.GetOwnedBattleItem();
        for (int i = 0; i < items.Count; i++)
        {
            if (i == _uiTechBoosterItemList.Count)
                _uiTechBoosterItemList.Add(MakeCell(_uiTechBoosterItemRes, i, cell => cell.SetOnClickAction(ButtonBoosterItemOnClick)));
            _uiTechBoosterItemList[i].Assign(items[i]);
        }

        // The fixed order keeps a piece in the same cell from one update to the next. The
        // comparison of the cell's old data with the new piece depends on it.
        ZSpEquipData[] equipment = [.. ZUtility.GetAllSpEquipData().OrderBy(piece => piece.UnlockLevel).ThenBy(piece => piece.DesignID)];
        for (int i = 0; i < equipment.Length; i++)
        {
            if (i == _uiTechSpEquipItemList.Count)
                _uiTechSpEquipItemList.Add(MakeCell(_uiTechSpEquipItemRes, i, cell => cell.SetOnClickAction(ButtonSpEquipItemOnClick)));
            // The cell still shows a lock but the piece is now owned, so it was unlocked since the
            // last update. A new cell has no Data yet and doesn't match, so equipment owned before
            // the visit appears without an animation. While one animation plays, a second unlocked
            // piece keeps its old data and is found again by a later update.
            if (_uiTechSpEquipItemList[i].Data is { Entity: null } && equipment[i].Entity != null)
                Greet(_uiTechSpEquipItemList[i], equipment[i]).Forget(); // the lock stays until the animation has played
            else if (!_isGreeting || _uiTechSpEquipItemList[i].Data?.Entity != null || equipment[i].Entity == null)
                _uiTechSpEquipItemList[i].Assign(equipment[i]);
        }
    }

    private static T MakeCell<T>(T template, int index, Action<T> bind) where T : Component
    {
        T cell = template.Copy();
        cell.Object.Name = $"{typeof(T).Name}_{index}";
        // The sample is inactive, and so would its copy be.
        cell.Object.SetActive(true);
        bind(cell);
        return cell;
    }

    /// <summary>
    /// Plays the unlocking: it waits for the bar, shows the window for the new equipment until that
    /// has finished, and only then gives the cell its new data, which removes the lock.
    /// </summary>
    private async Task Greet(UITechSpEquipItem cell, ZSpEquipData piece)
    {
        if (_isGreeting)
            return; // the next update tries again
        _isGreeting = true;
        try
        {
            await HoldStill();
            UIEquipmentSkillUnlockedWindow? window = await UIWindowManager.Instance!.OpenWindow<UIEquipmentSkillUnlockedWindow>(
                ZDefine.WINDOW_EQUIPMENT_SKILL_UNLOCKED, opened => opened.Assign(piece.GetUpgradeDesignID(piece.Entity!.Lv)));
            window?.PlayTimelineEffect();
            // If the window couldn't be opened, the cell is updated without waiting.
            await (window?.WaitFinish() ?? Task.CompletedTask);
        }
        finally
        {
            // Reset even after a failure; otherwise no later unlocking would be shown.
            _isGreeting = false;
        }

        // The workshop may have been left during the waits.
        if (!this.Exists())
            return;
        cell.Assign(piece);
        cell.PlayEffect();
        // Picks up what was held back meanwhile, such as a second piece unlocked by the same
        // upgrade.
        Refresh();
    }

    /// <summary>Blocks touches until the bar's animation has ended.</summary>
    private async Task HoldStill()
    {
        UIWindowManager windows = UIWindowManager.Instance!;
        await windows.OpenWindow(ZDefine.WINDOW_LOCKED_SCREEN);
        try
        {
            // A little longer than the bar: 0.5 + 0.2 = 0.7 seconds with the default value.
            await Wait.RealSeconds(_waitEquipmentUnlockedDruation + 0.2, Destroyed);
        }
        finally
        {
            // Closed even if the wait is broken off, or the screen would stay blocked.
            await windows.CloseWindow(ZDefine.WINDOW_LOCKED_SCREEN);
        }
    }

    private void ShowLevel()
    {
        long level = _curTechLevel, exp = _curTechExp;
        _curTechLevel = Player.TechnologyCenter;
        _curTechExp = Player.TechnologyExp;
        // Nothing has been shown yet, so the values are drawn at once without animation, sound or
        // effect.
        if (level == 0)
        {
            Draw(_curTechLevel, _curTechExp);
            return;
        }

        // As totals the two states are plain numbers, so a single count can run across the end of
        // a level. With a need of 100 for level 1, going from level 1 with 80 to level 2 with 30
        // counts from 80 to 130.
        long from = GetTotalTechExp(level, exp), to = GetTotalTechExp(_curTechLevel, _curTechExp);
        if (from == to)
            return;
        // The earlier count has to end first, or two of them would write to the same bar.
        _rolling?.Complete();
        // Remembers the last level drawn, so that sound and effect come only when the count passes
        // into another level, and not at each step. If one step passes two levels, they play once.
        long shown = level;
        _rolling = Tween.Count(from, to, _waitEquipmentUnlockedDruation, total =>
        {
            (long reached, long rest) = GetTechLevelTechExp(total);
            Draw(reached, rest);
            if (reached == shown)
                return;
            shown = reached;
            _uiEffectPlayerTechLevelUp.Play();
            AudioManager.PlaySound("levelup");
        }, this).Unscaled();
        // One tooth for each level.
        _cog.Transform.TurnTo(new System.Numerics.Vector3(0, 0, -45 * _curTechLevel), _waitEquipmentUnlockedDruation).Unscaled();
    }

    private void Draw(long level, long exp)
    {
        // Three cases: 120 of 300 fills the bar to 0.4; -1 at the last level shows the text for
        // the highest rank and a full bar; 0 also gives a full bar, which avoids a division by
        // zero.
        long need = GetTechExpNeeded(level);
        _textTechLevel.Text = $"{level}";
        _textTechExpValue.Text = need >= 0
            ? $"{NumberTexts.Grouped[exp]} / {NumberTexts.Grouped[need]}"
            : LocalizationManager.Get(ZDefine.LOCALIZATION_MAX_RANK);
        _imageTechExpBar.FillAmount = need > 0 ? (float)exp / need : 1;
    }

    private Task ButtonBoosterItemOnClick(UITechBoosterItem cell) =>
        Ask(cell.Data!, cell.Data!.GetCurLevel(), cell.Data.GetTechExp(cell.Data.GetCurLevel()),
            ZDefine.LOCALIZATION_UPGRADE_BOOST_ITEM_TITLE, async () =>
            {
                // The cell plays its effect only after the server has accepted the upgrade;
                // otherwise nothing happens here.
                if ((await ZClient.Instance!.BattleItemUpgrade(cell.Data.DesignID)).Succeed())
                    Celebrate(cell.PlayEffect);
            });

    private Task ButtonSpEquipItemOnClick(UITechSpEquipItem cell)
    {
        ZSpEquipData piece = cell.Data!;
        // Without an Entity there is no serial number to send, so the click only explains how to
        // unlock the piece. Otherwise the entity of this moment is kept for the request, even if
        // the cell gets new data before the player confirms.
        if (piece.Entity is not { } entity)
            return AskForNothing(piece);
        return Ask(piece, entity.Lv, piece.GetTechExp(entity.Lv), ZDefine.LOCALIZATION_UPGRADE_SP_EQUIP_TITLE, async () =>
        {
            if ((await ZClient.Instance!.SpecialEquipmentUpgrade(entity.SerialNumber)).Succeed())
                Celebrate(cell.PlayEffect);
        });
    }

    private void Celebrate(Action effect)
    {
        // The answer may arrive after the window is gone, and its cells with it.
        if (!this.Exists())
            return;
        AudioManager.PlaySound("strike");
        effect();
        Speak(Comment, Comments).Forget();
        Refresh();
        new ZentorEventPlayerInfoArgs().SendEvent();
    }

    /// <summary>Explains equipment that isn't unlocked yet.</summary>
    private static async Task AskForNothing(ZSpEquipData piece) =>
        await UIWindowManager.Instance!.OpenWindow<UILevelUpConfirmWindow>(window =>
        {
            // A locked piece has no level, so level 1 is shown next to level 2 as a preview.
            window.Show(0, 1, piece.GetUpgradeDesignID(1), 2, piece.GetUpgradeDesignID(2));
            window.showOfferItemArray(null);
            window.setTitle(LocalizationManager.Get(ZDefine.LOCALIZATION_UPGRADE_SP_EQUIP_TITLE));
            window.showMaxLevel(true, LocalizationManager.Format(ZDefine.LOCALIZATION_UNLOCK_HINT_TECH_LEVEL, piece.UnlockLevel));
        });

    /// <summary>
    /// Opens the confirmation for drops and equipment alike. The caller supplies the request as
    /// upgrade, which runs only when the player confirms.
    /// </summary>
    private static async Task Ask(ZUpgradeData data, int level, long experience, long title, Func<Task> upgrade)
    {
        bool isMax = level == data.GetMaxLevel();
        long id = data.GetUpgradeDesignID(level), next = isMax ? 0 : data.GetUpgradeDesignID(level + 1);
        // Below the highest level both designs must exist, or no window opens. At the highest
        // level next is 0 on purpose and the check is skipped.
        if (!isMax && (id <= 0 || next <= 0))
            return;
        // Without a design or conditions the list is empty, and the hint below is then empty too.
        IList<long> locks = data.GetUpgradeDesign(level)?.UnlockID ?? [];
        bool passed = ZUtility.IsUnlockIDPassed([.. locks]);
        await UIWindowManager.Instance!.OpenWindow<UILevelUpConfirmWindow>(window =>
        {
            window.Show(0, level, id, level + 1, next);
            window.showOfferItemArray(ZUtility.GetGiveCostOwnedItem(ZUtility.GetGiveCost(id)));
            window.setTitle(LocalizationManager.Get(title));
            window.showMessage(true, LocalizationManager.Get(ZDefine.LOCALIZATION_UPGRADE_CONFIRM_LEVELUP),
                LocalizationManager.Get(ZDefine.LOCALIZATION_SKILL_UPGRADE_MESSAGE_CONTENT));
            // The window has three states. At the highest level only the text for it appears;
            // below it, either the experience to gain is shown and the button works, or the hint
            // for the first condition is shown and the button is off.
            window.showTechPoint(!isMax && passed, LocalizationManager.Format(ZDefine.LOCALIZATION_TECH_GAINED_TECH_EXP, experience));
            window.showUnlock(!isMax && !passed, locks.Count > 0 ? ZUtility.GetUnlockHint(locks[0]) : "");
            window.setButtonEnable(!isMax && passed, true);
            window.showMaxLevel(isMax, LocalizationManager.Get(ZDefine.LOCALIZATION_MAX_RANK));
            window.SetOnClickAction(_ => upgrade().Forget());
        });
    }
}
