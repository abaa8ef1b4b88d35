using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A level of the pass: the pass's reward on the left, the free one on the right.</summary>
public sealed class UIElitePassItem : Component
{
    [FromTemplate] private readonly PassReward _pay = null!;
    [FromTemplate] private readonly PassReward _free = null!;
    [FromTemplate] private readonly UIText _TextLevel = null!;
    [FromTemplate] private readonly UIText _TextCurrentLevel = null!;
    [FromTemplate] private readonly SceneObject _GameObjectLevel = null!;
    [FromTemplate] private readonly SceneObject _GameObjectCurrentLevel = null!;

    /// <summary>Line from the previous row.</summary>
    [FromTemplate] private readonly SceneObject _GameObjectLevelPrevLink = null!;

    /// <summary>Covers rows that aren't reached yet.</summary>
    [FromTemplate] private readonly SceneObject _GameObjectLevelNextMask = null!;

    /// <summary>Ground and light of a valuable reward.</summary>
    [FromTemplate] private readonly SceneObject _GameObjectLeftPayMasterRewardEffect = null!;

    [FromTemplate] private readonly SceneObject _AirplaneSkinEffect = null!;
    [FromTemplate] private readonly TimelineController _TimelineController = null!;

    /// <summary>The latest progress: the next level may be reached while this row still moves.</summary>
    private PassInfo _pass;

    private bool _isMain;

    public PassReward Pay => _pay;

    public PassReward Free => _free;

    /// <summary>From 0.</summary>
    public int Index { get; private set; }

    public long UnlockLevel { get; private set; }

    /// <summary>True for a valuable reward that the banner announces. The duskstone that comes in its place isn't one.</summary>
    public bool IsFocusReward => _isMain && !_pay.IsSecond;

    public void Assign(int index, long rewardID)
    {
        Index = index;
        if (ZentorDocument.Instance!.ElitePassReward.GetValueOrDefault(rewardID) is not { } row)
            return;
        UnlockLevel = Math.Max(1, ZUtility.GetUnlockIDValue(row.UnlockID.FirstOrDefault()));
        _isMain = row.MainReward;
        _TextLevel.Text = _TextCurrentLevel.Text = UnlockLevel.ToString(CultureInfo.InvariantCulture);
        _pay.Assign(row.PassRewardID);
        _free.Assign(row.FreeRewardID);
    }

    /// <summary>Shows the progress without an animation.</summary>
    public void InitLevel(PassInfo pass)
    {
        _pass = pass;
        bool isReached = Index <= pass.TopIndex, isCurrent = Index == pass.TopIndex;
        _pay.Show(!isReached || !pass.ObtainPass ? PassReward.Status.Locked
            : Index <= pass.PassRStep ? PassReward.Status.Taken
            : PassReward.Status.Open);
        _free.Show(!isReached ? PassReward.Status.Locked : Index <= pass.FreeRStep ? PassReward.Status.Taken : PassReward.Status.Open);
        _GameObjectLeftPayMasterRewardEffect.SetActive(IsFocusReward);
        _AirplaneSkinEffect.SetActive(ZUtility.GetDesignType(_pay.ItemID) == ZUtility.DesignType.AirplaneSkin);
        _GameObjectLevel.SetActive(!isCurrent);
        _GameObjectCurrentLevel.SetActive(isCurrent);
        _GameObjectLevelPrevLink.SetActive(isReached && Index > 0);
        _GameObjectLevelNextMask.SetActive(!isReached);
    }

    /// <summary>Animates the row when its level is reached.</summary>
    public async Task UnlockLevelShow(PassInfo pass)
    {
        _pass = pass;
        _GameObjectLevelPrevLink.SetActive(Index > 0);
        _GameObjectLevelNextMask.SetActive(false);
        _GameObjectLevel.SetActive(false);
        _GameObjectCurrentLevel.SetActive(true);
        await _TimelineController.Play("Init3");
        await Task.WhenAll(pass.ObtainPass ? _pay.Unlock() : Task.CompletedTask, _free.Unlock());
        InitLevel(_pass);
    }

    /// <summary>Animates the pass's reward when the pass was bought.</summary>
    public Task OpenPassSide() => Task.WhenAll(_TimelineController.Play("Init3"), _pay.Unlock());
}
