/*
 * Draws the profile's first page from a PlayerView and runs the promotion to the next rank. Show
 * fills in what the view holds, then starts ShowSeason and ShowPass, which may finish later
 * because they can wait for data. For the player's own profile, some values come from
 * ZClient.Account or a request; for others, the ranking hands over place, reputation and pass
 * beforehand through the setters. ShowNextRank also records whether the conditions are met, and
 * ButtonApplyOnClick relies on that before it asks for a promotion.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The profile's first page: the player's data, and the conditions for the next rank.</summary>
public sealed class UIPlayerInfoOverviewPage : IUIPlayerInfoPageBase
{
    /// <summary>
    /// The medal item numbers also serve as text keys: ShowNextRank passes them to
    /// LocalizationManager.Get for the medals' names.
    /// </summary>
    private const int
        NotMet = ZDefine.LOCALIZATION_APPLY_PROMOTION_REQUIREMENTS_NOT_YET_MEET,
        TopRank = ZDefine.LOCALIZATION_MAX_RANK,
        GoldMedals = ZDefine.ITEM_GOLD_MEDALS,
        SilverMedals = ZDefine.ITEM_SILVER_MEDALS,
        CopperMedals = ZDefine.ITEM_COPPER_MEDALS,
        NoSeasonPlace = 810710002;
    private const float FillSeconds = 0.3f;

    [FromTemplate] private readonly UIText _playerName = null!;
    [FromTemplate] private readonly UIText _playerID = null!;
    [FromTemplate] private readonly UIText _playerGuildName = null!;
    [FromTemplate] private readonly UIText _playerLevel = null!;
    [FromTemplate] private readonly UIText _playerExp = null!;
    [FromTemplate] private readonly UIImage _expBar = null!;
    [FromTemplate] private readonly UIImage _playerHatImage = null!;
    [FromTemplate] private readonly UIText _seasonRanking = null!;
    [FromTemplate] private readonly UIText _seasonReputation = null!;
    [FromTemplate] private readonly UIText[] _rankName = null!;
    [FromTemplate] private readonly UIImage[] _rankImage = null!;
    [FromTemplate] private readonly UIText _nextRankName = null!;
    [FromTemplate] private readonly UIImage _nextRankImage = null!;

    /// <summary>The way to the next rank, and what stands there once nobody ranks higher.</summary>
    [FromTemplate] private readonly SceneObject _goNextRank = null!, _goTopRank = null!;

    [FromTemplate] private readonly UIText _currentReputation = null!;
    [FromTemplate] private readonly UIImage _reputationImage = null!;
    [FromTemplate] private readonly SceneObject _goMedals = null!;
    [FromTemplate] private readonly UIText _requiredMedalsName = null!;
    [FromTemplate] private readonly UIText _currentMedals = null!;
    [FromTemplate] private readonly UIImage _medalImage = null!;
    [FromTemplate] private readonly UIButton _applyPromotionButton = null!;
    [FromTemplate] private readonly UIText _applyPromotionButtonText = null!;

    /// <summary>Says what opens promotions; empty once they are open, because then the bars show what is missing.</summary>
    [FromTemplate] private readonly UIText _applyPromotionHint = null!;

    [FromTemplate] private readonly UIText _rankingPVP = null!;
    [FromTemplate] private readonly UIImage _ImageRankingPVP = null!;
    [FromTemplate] private readonly UIText _rankingEndless = null!;
    [FromTemplate] private readonly UIText _rankingBossBattle = null!;
    [FromTemplate] private readonly SceneObject _goRankingBossBattle = null!;
    [FromTemplate] private readonly UIText _rankingSurvival = null!;
    [FromTemplate] private readonly SceneObject _goRankingSurvival = null!;
    [FromTemplate] private readonly UIText _currentGoldMedals = null!;
    [FromTemplate] private readonly UIText _currentSilverMedals = null!;
    [FromTemplate] private readonly UIText _currentBronzeMedals = null!;

    /// <summary>Controls for the player's own profile. Others show the rank instead, unless their window keeps the controls.</summary>
    [FromTemplate] private readonly SceneObject[] _ownOnly = null!;

    /// <summary>Level and experience, which are never shown of others.</summary>
    [FromTemplate] private readonly SceneObject _experience = null!;

    [FromTemplate] private readonly SceneObject _othersRank = null!;
    [FromTemplate] private readonly UIImage _othersRankImage = null!;
    [FromTemplate] private readonly UIText _othersRankName = null!;

    /// <summary>Colours for conditions of the next rank that are met, and for the others.</summary>
    [FromTemplate] private readonly Colour _reached = default, _missing = default;

    /// <summary>Number of the unlock that promotions need.</summary>
    [FromTemplate] private readonly long _applyPromotionRequireSystemUnlockID = ZDefine.SYSTEM_UNLOCK_ID_PROMOTION;

    /// <summary>
    /// Nothing sets this back to false, and Show reads it, so KeepControls has to be called before
    /// the page is drawn.
    /// </summary>
    private bool _keepsControls;
    /// <summary>
    /// Written by ShowNextRank and read on a click, so the click is judged by the state that was
    /// last drawn. It is also true at the top rank.
    /// </summary>
    private bool _IsRequirementsNotYetMeet;
    /// <summary>
    /// Read for other players only; ShowPass asks for the player's own status instead.
    /// </summary>
    private bool _ObtainPass;
    /// <summary>
    /// Season place and score. For another player they come from outside; on the player's own
    /// profile ShowSeason overwrites them. A rank of 0 or less means no place.
    /// </summary>
    private int _Rank, _Reputation;
    private string _place = "";

    [BoundInTemplate]
    public void ButtonRenameOnClick() => ZUtility.Open<UIPlayerRenameWindow>();

    [BoundInTemplate]
    public void ButtonChangeOnClick()
    {
        if (IsOwn)
            ZUtility.Open<UIHelmetChangingWindow>();
    }

    /// <summary>Shows another player, with what the ranking knows about the pass.</summary>
    public void Assign(long targetPlayerID, bool isElitePassUser)
    {
        Assign(targetPlayerID);
        _ObtainPass = isElitePassUser;
    }

    /// <summary>Keeps the controls for the player's own profile visible on the profile of another player.</summary>
    public void KeepControls() => _keepsControls = true;

    public void SetRanKAndReputation(int rank, int reputation)
    {
        _Rank = rank;
        _Reputation = reputation;
    }

    /// <inheritdoc cref="UIPlayerInfoWithTitleBar.SetPlace"/>
    public void SetPlace(string place) => _place = place;

    protected override void OnCreated()
    {
        FollowDays();
        _applyPromotionButton.Click.Add(ButtonApplyOnClick);
        // Both handlers take the new value from the account, which describes the player alone, so
        // a page showing somebody else must ignore the events.
        this.Listen(EGameEvent.PLAYER_RENAMED, () =>
        {
            if (IsOwn)
                _playerName.Text = ZClient.Account?.PlayerName ?? "";
        });
        this.Listen(EGameEvent.HELMET_CHANGED, () =>
        {
            if (IsOwn)
                ShowHelmet(ZClient.Account?.ImageIndex ?? 0);
        });
    }

    protected override void Show(PlayerView view)
    {
        _playerName.Text = ZUtility.GetRivalName(view.ID.ID, view.PlayerName);
        _playerID.Object.SetActive(!string.IsNullOrEmpty(view.ShowID)); // rivals have none
        _playerID.Text = "#" + view.ShowID;
        // The game has no crews that players can join.
        _playerGuildName.Text = LocalizationManager.Get(ZDefine.LOCALIZATION_PLAYERINFO_NOT_PART_OF_CREW);
        _playerLevel.Text = $"Lv{view.Level}";
        ShowHelmet(view.ImageIndex);
        // With kept controls, another player's profile gets the layout of an own one, including
        // the next rank. Experience still depends on IsOwn, because it is read from the player's
        // own account.
        bool hasControls = IsOwn || _keepsControls;
        foreach (SceneObject own in _ownOnly)
            own.SetActive(hasControls);
        _experience.SetActive(IsOwn);
        _othersRank.SetActive(!hasControls);
        _othersRankName.Text = ZUtility.GetCurrentRankName(view.Commission);
        ZUtility.SetCachedSprite(_othersRankImage, ZContentManager.Assets.GetCommission(view.Commission).ImageAddr, false).Forget();
        if (IsOwn)
            ShowExperience(view.Level);
        if (hasControls)
            ShowNextRank(view);

        ShowRankings(view, _rankingPVP, _ImageRankingPVP, _rankingEndless);
        ShowRanking(view.RankingBoss, _rankingBossBattle, _goRankingBossBattle);
        ShowRanking(view.RankingSurvival, _rankingSurvival, _goRankingSurvival);
        // The whole is the number of achievements in the view, not of medals won: 12 gold among 40
        // achievements reads "12 / 40". A missing list counts as 0.
        int medals = view.Achievements?.Count ?? 0;
        _currentGoldMedals.Text = Share(view.MedalGold, medals);
        _currentSilverMedals.Text = Share(view.MedalSilver, medals);
        _currentBronzeMedals.Text = Share(view.MedalCopper, medals);
        ShowSeason().Forget();
        ShowPass().Forget();
    }

    private static string Share(long part, long whole) => $"{NumberTexts.Grouped[part]} / {NumberTexts.Grouped[whole]}";

    private static void Fill(UIImage bar, long value, long goal)
    {
        // Ends the animation of an earlier call, which would otherwise go on writing to the same
        // bar.
        Tween.KillAll(bar);
        bar.FillAmount = 0;
        // A goal below 1 gives a full bar and avoids a division by zero. Otherwise 30 of 120 fills
        // it to 0.25, and a value above the goal stops at 1. The cast matters, since dividing
        // whole numbers would give 0 there.
        Tween.To(() => bar.FillAmount, filled => bar.FillAmount = filled,
            goal < 1 ? 1 : Math.Clamp((float)value / goal, 0, 1), FillSeconds, bar).Unscaled();
    }

    private void ShowHelmet(long helmet) =>
        ZUtility.SetCachedSprite(_playerHatImage, ZContentManager.Assets.GetHelmet(helmet).HeadImageAddr, false).Forget();

    private void ShowExperience(int level)
    {
        int owned = ZClient.Account?.Exp ?? 0;
        // When no needed amount is known, it becomes 0, which leaves the text empty and makes Fill
        // show a full bar.
        long need = ZUtility.GetPlayerExpNeeded(level) ?? 0;
        _playerExp.Text = need > 0 ? Share(owned, need) : "";
        Fill(_expBar, owned, need);
    }

    /// <summary>
    /// Compares the view with the requirements in the row of the current rank. Reputation and
    /// medals are judged separately, each with its text, colour and bar, and both must suffice for
    /// a promotion.
    /// </summary>
    private void ShowNextRank(PlayerView view)
    {
        Commission row = ZUtility.GetRank(view.Commission);
        Dictionary<MedalRank, long> wanted = ZUtility.GetMedalsForPromotion(row);
        // The wanted medals are added up over their grades, so two silver and one gold make a
        // required 3. Promotions.Count gets the wanted numbers as well as the player's, and its
        // result is measured against that sum.
        long required = wanted.Values.Sum(), counted = Promotions.Count(wanted, view.MedalGold, view.MedalSilver, view.MedalCopper);
        // The sign of NextLVReputation carries the case: -1 marks the top rank, 0 asks for no
        // reputation and leaves the text empty, and 500 with 120 reached reads "120 / 500".
        bool isTop = row.NextLVReputation < 0;
        foreach (UIText name in _rankName)
            name.Text = ZUtility.GetCurrentRankName(view.Commission);
        foreach (UIImage image in _rankImage)
            ZUtility.SetCachedSprite(image, ZContentManager.Assets.GetCommission(view.Commission).ImageAddr, false).Forget();
        _goNextRank.SetActive(!isTop);
        _goTopRank.SetActive(isTop);
        // The next rank is the current number plus one, which may be looked up only while there is
        // a higher rank.
        if (!isTop)
        {
            _nextRankName.Text = ZUtility.GetCurrentRankName(view.Commission + 1);
            ZUtility.SetCachedSprite(_nextRankImage, ZContentManager.Assets.GetCommission(view.Commission + 1).ImageAddr, false).Forget();
        }

        _currentReputation.Text = isTop ? LocalizationManager.Get(TopRank)
            : row.NextLVReputation > 0 ? Share(view.Reputation, row.NextLVReputation)
            : "";
        _currentReputation.Colour = isTop || view.Reputation >= row.NextLVReputation ? _reached : _missing;
        // At the top rank the goal is negative, so Fill shows a full bar.
        Fill(_reputationImage, view.Reputation, row.NextLVReputation);
        // One name has to stand for all wanted medals: copper goes before silver, and gold is what
        // remains. It is also the result when none are wanted, but the medal part is hidden then.
        _requiredMedalsName.Text = LocalizationManager.Get(wanted.GetValueOrDefault(MedalRank.Copper) > 0 ? CopperMedals
            : wanted.GetValueOrDefault(MedalRank.Silver) > 0 ? SilverMedals
            : GoldMedals);
        _goMedals.SetActive(required > 0); // the first ranks require no medals
        _currentMedals.Text = Share(counted, required);
        _currentMedals.Colour = counted >= required ? _reached : _missing;
        Fill(_medalImage, counted, required);
        _IsRequirementsNotYetMeet = isTop || view.Reputation < row.NextLVReputation || counted < required;
        _applyPromotionButton.Object.SetActive(!isTop);
        bool isOpen = ZUtility.IsSystemUnlocked(_applyPromotionRequireSystemUnlockID);
        // Two different states: a locked system makes the button unusable, while unmet conditions
        // only make it look disabled. It can thus still be clicked, and ButtonApplyOnClick answers
        // with a message.
        _applyPromotionButton.Interactable = isOpen;
        _applyPromotionButton.LooksDisabled = _IsRequirementsNotYetMeet;
        _applyPromotionHint.Text = isOpen || isTop ? "" : ZUtility.GetSystemUnlockHint(_applyPromotionRequireSystemUnlockID);
        _applyPromotionButtonText.Text = LocalizationManager.Get(_IsRequirementsNotYetMeet || !isOpen
            ? ZDefine.LOCALIZATION_COMMISSION_REQUIREMENTS_NOT_YET_MET
            : ZDefine.LOCALIZATION_COMMISSION_APPLY_FOR_PROMOTION);
    }

    private async Task ShowSeason()
    {
        if (IsOwn)
        {
            SLeaderboardInfo own = (await ZUtility.GetActivitiesLeaderboard()).self_LB_Info;
            // The page may have been destroyed during the request, and its texts must not be
            // touched after that.
            if (IsDestroyed)
                return;
            // Stores the own result in the fields that a ranking fills for other players, so the
            // lines below serve both cases.
            SetRanKAndReputation(own.rank, own.score);
            SetPlace(LocalizationManager.Format(ZDefine.LOCALIZATION_PLACE_ON_COAST, NumberTexts.Grouped[own.rank]));
        }

        // Without a place, _place is ignored and a fixed text appears. A negative score is shown
        // as 0.
        _seasonRanking.Text = _Rank > 0 ? _place : LocalizationManager.Get(NoSeasonPlace);
        _seasonReputation.Text = NumberTexts.Grouped[Math.Max(_Reputation, 0)];
    }

    private async Task ShowPass()
    {
        bool hasPass = IsOwn ? await ZUtility.ZPlayerElitePassInfo.Instance.IsElitePassUser() : _ObtainPass;
        // White is set explicitly, so that gold from a player shown before doesn't remain.
        if (!IsDestroyed)
            _playerName.Colour = hasPass ? GoldName._COLOR_NAME_GOLD : Colour.White;
    }

    private async Task ButtonApplyOnClick()
    {
        // ShowNextRank can show this button on another player's profile when the controls are
        // kept, so the click has to check the owner itself.
        if (!IsOwn)
            return;
        if (_IsRequirementsNotYetMeet)
        {
            ZUtility.ShowFloatingWindow(LocalizationManager.Get(NotMet), showIcon: true);
            return;
        }

        if (!(await ZClient.Instance!.CommissionUpgrade()).Succeed())
            return;
        // Must follow the successful upgrade, because it looks up the skills by the rank that the
        // account holds at that moment.
        UnlockedCommissionUpgradeSkill();
        UICommissionPromotionWindow? window =
            await UIWindowManager.Instance!.OpenWindow<UICommissionPromotionWindow>(opened => opened.Assign(ZClient.Account!));
        if (window == null)
            return;
        window.PlayTimelineEffect();
        await Refresh(); // behind the window, which fades out over the new rank
        await window.WaitFinish();
        // Sent only after the window has finished, so listeners don't react while it is still
        // playing.
        new ZentorEventPlayerInfoOverViewCommissionUpgradeArgs().SendEvent();
    }

    /// <summary>Saves which skills come with the new rank, so that the leader's training can mark them.</summary>
    private static void UnlockedCommissionUpgradeSkill()
    {
        AllDataSheet sheets = ZentorDocument.Instance!;
        int noted = 0;
        foreach (long id in ZUtility.GetRank(ZClient.Account!.Commission).SkillID)
        {
            // Passes over an ID without a row in the sheet and a skill without an upgrade entry.
            // Of the others, the first upgrade ID of the first entry is used.
            if (!sheets.PlayerSkills.TryGetValue(id, out PlayerSkill? skill)
                || skill.UpgradeSkill.FirstOrDefault()?.UpgradeID.FirstOrDefault() is not { } upgrade)
            {
                continue;
            }

            // Each skill has its own key, so ID 5 is saved under "Save.LeaderSkill.Unlocked.5".
            // The stored value is the upgrade's ID, not a yes or no. Code that reads the mark must
            // build the same key.
            string key = $"Save.LeaderSkill.Unlocked.{id}";
            SaveManager.SetInt(key, (int)upgrade);
            Log.Info($"using CommissionUpgrade Unlocked={key},{upgrade}");
            noted++;
        }

        // One event covers all skills and comes after the loop, when every value is saved. A rank
        // without usable skills sends none.
        if (noted > 0)
            new ZentorEventLeaderTrainingSkillLockedArgs().SendEvent();
    }
}
