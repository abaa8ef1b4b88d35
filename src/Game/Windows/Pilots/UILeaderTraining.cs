/*
 * Lets the player try out property points on the talents before saving them. A tap only raises the
 * item's TrainingLevel; ShowPoints works out the points left, updateLevelToServer sends the tried
 * ones, and TakePoints starts again from the account's values. A promotion only sets
 * _IsCommissionChanged, and the next OnFocus plays the pending unlocks.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The leader's training: three talents, and the skills that ranks unlock.</summary>
public sealed partial class UILeaderTraining : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _CloseButton = null!;
    [FromTemplate] private readonly UIText _PlayerName = null!;
    [FromTemplate] private readonly UIText _PlayerLevel = null!;
    [FromTemplate] private readonly UIImage _currentExperienceBar = null!;
    [FromTemplate] private readonly UIText _PlayerRank = null!;
    [FromTemplate] private readonly UIImage _PlayerRankImage = null!;
    [FromTemplate] private readonly UIText _PointRemaining = null!;
    [FromTemplate] private readonly UIImage _PlayerPhoto = null!;

    /// <summary>In the order of the account's properties.</summary>
    [FromTemplate] private readonly List<UILeaderTrainItem> _LeaderTrainingList = null!;

    [FromTemplate] private readonly UIButton _ApplyButton = null!;
    [FromTemplate] private readonly UIButton _CancelButton = null!;
    [FromTemplate] private readonly Colour _textPointRemainingColor = Colour.Parse("#94FF57");
    [FromTemplate] private readonly Colour _spent = Colour.White;

    private static Account Player => ZClient.Account!;

    /// <summary>
    /// Summed from the items at each read, so there is no separate counter to keep in step.
    /// </summary>
    private int Tried => _LeaderTrainingList.Sum(item => item.TrainingLevel);

    public override Task GoBack() => ZLobbyModule.CloseInTheDark(this);

    protected override void OnWindowAwake()
    {
        _CloseButton.Click.Add(GoBack);
        _ApplyButton.Click.AddOnce(updateLevelToServer);
        _CancelButton.Click.Add(resetTrainingList);
        // The condition is asked before a point is added: with 3 points and 3 already tried, the
        // tap does nothing. ShowPoints runs after the item has counted the new point.
        foreach (UILeaderTrainItem item in _LeaderTrainingList)
            item.SetOnClick(() => Tried < Player.PropertyPoint, ShowPoints);
        this.ListenToProfile(ShowPlayer);
        this.Listen(EGameEvent.COMMISSION_CHANGED, () =>
        {
            Log.Info("OnEventCommissionChangedTriggered=");
            _IsCommissionChanged = true;
        });
        // The upgrade marks on the cards depend on the items owned.
        this.Listen(EGameEvent.RESOURCE_CHANGED, RefreshSkillArea);
        // Belongs in the one-time setup, because another call would add a second set of cards.
        InitSkillArea();
    }

    protected override void OnWindowEnable()
    {
        ShowPlayer();
        TakePoints();
        RefreshSkillArea();
        _skills.HorizontalPosition = 0; // may have been scrolled at the last visit
        _IsCommissionChanged = true; // skills of a new rank are shown when the window opens
    }

    protected override void OnFocus()
    {
        if (!_IsCommissionChanged)
            return;
        // Cleared before the run starts, so that a focus regained between two unlock windows
        // doesn't start a second run.
        _IsCommissionChanged = false;
        CheckUnlockedCommissionUpgradeSkill().Forget();
    }

    private void ShowPlayer()
    {
        _PlayerName.Text = Player.PlayerName;
        _PlayerLevel.Text = $"LV{Player.Level}";
        long need = ZUtility.GetPlayerExpNeeded(Player.Level) ?? 0;
        // A level without a requirement gives a full bar instead of a division by zero; 50 of 200
        // gives 0.25.
        _currentExperienceBar.FillAmount = need > 0 ? (float)Player.Exp / need : 1;
        _PlayerRank.Text = ZUtility.GetCurrentRankName(Player.Commission);
        if (Player.Commission >= 0)
            ZUtility.SetCachedSprite(_PlayerRankImage, ZContentManager.Assets.GetCommission(Player.Commission).ImageAddr, false).Forget();
        ZUtility.SetCachedSprite(_PlayerPhoto, ZContentManager.Assets.GetHelmet(Player.ImageIndex).HeadImageAddr, false).Forget();
    }

    /// <summary>Resets the talents to the saved points.</summary>
    private void TakePoints()
    {
        // The list, this array and the arguments of PropertyPointUse share one order, so a talent
        // moved in one place has to move in the others.
        int[] points = [Player.Property1, Player.Property2, Player.Property3];
        for (int i = 0; i < _LeaderTrainingList.Count; i++)
            _LeaderTrainingList[i].Assign(points[i]);
        bool canTrain = _LeaderTrainingList.Exists(item => !item.IsAtTop);
        _ApplyButton.Object.SetActive(canTrain);
        _CancelButton.Object.SetActive(canTrain);
        ShowPoints();
    }

    private void resetTrainingList()
    {
        foreach (UILeaderTrainItem item in _LeaderTrainingList)
            item.Reset();
        ShowPoints();
    }

    private void ShowPoints()
    {
        // With 5 points and 2 tried, 3 are left and shown in the _spent colour. With none tried
        // the normal colour is used, at half strength when nothing is left.
        int tried = Tried, left = Player.PropertyPoint - tried;
        _PointRemaining.Text = $"{left}";
        _PointRemaining.Colour = tried > 0 ? _spent : _textPointRemainingColor.Faded(left > 0 ? 1 : 0.5f);
        foreach (UILeaderTrainItem item in _LeaderTrainingList)
            item.SetEffectEnablePlay(left > 0);
        _ApplyButton.Interactable = _CancelButton.Interactable = tried > 0;
    }

    private async Task updateLevelToServer()
    {
        int[] tried = [.. _LeaderTrainingList.Select(item => item.TrainingLevel)];
        // The sum is tested first, so no request is sent for zero points. After a failed request
        // the tried points stay, and the player can apply them again.
        if (tried.Sum() < 1 || !(await ZClient.Instance!.PropertyPointUse(tried[0], tried[1], tried[2])).Succeed() || !this.Exists())
            return;
        AudioManager.PlaySound("levelup");
        // Goes by the amounts that were sent, which were copied before the request; TakePoints
        // sets the items' own counts back to 0.
        for (int i = 0; i < tried.Length; i++)
            if (tried[i] > 0)
                _LeaderTrainingList[i].setEffectPlay();
        TakePoints();
        new ZentorEventLeaderTrainingPropertyPointArgs().SendEvent();
    }
}
