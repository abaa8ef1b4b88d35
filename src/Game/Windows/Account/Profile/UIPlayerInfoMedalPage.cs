using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The profile's page of medals. Grades that the player has reached are claimed and shown one after the other.</summary>
public sealed class UIPlayerInfoMedalPage : IUIPlayerInfoPageBase
{
    private const double LookAround = 0.8;

    [FromTemplate] private readonly UIMedalInfo _TopMedalInfo = null!;
    [FromTemplate] private readonly UIMedalTesselGridAdapter _adapter = null!;

    private ZMedalGridItemData? _selectedMedal;
    private long _shownPlayer;
    private bool _claiming;

    protected override void Show(PlayerView view) => ShowMedals(view).Forget();

    protected override void OnEntered() => ClaimAll().Forget();

    private async Task ShowMedals(PlayerView view)
    {
        await Wait.Until(() => _adapter.IsInitialized, Disabled);
        bool isSame = TargetPlayerID == _shownPlayer;
        long chosen = isSame ? _selectedMedal?.TemplateID ?? 0 : 0;
        _shownPlayer = TargetPlayerID;
        List<ZMedalGridItemData> medals = [];
        foreach (CoreID id in view.Achievements ?? [])
        {
            if (AchievementEntity.Resolve(id.ID) is not { Template: not 0 } achievement)
                continue;
            var medal = new ZMedalGridItemData { OnClick = MedalItemOnClick };
            medal.Assign(achievement, id.ID);
            medals.Add(medal);
        }

        _adapter.SetNewData(medals);
        _adapter.ResetItems();
        if (!isSame)
            _adapter.Offset = 0; // the last player's list may have been scrolled
        if ((medals.Find(medal => medal.TemplateID == chosen) ?? medals.FirstOrDefault()) is { } first)
            MedalItemOnClick(first);
    }

    private void MedalItemOnClick(ZMedalGridItemData medal)
    {
        if (_selectedMedal != null)
            _selectedMedal.IsSelected = false;
        _selectedMedal = medal;
        medal.IsSelected = true;
        _TopMedalInfo.Assign(medal);
        _adapter.RefreshItems();
    }

    /// <summary>Claims all reached grades. One that is refused is tried again only when the page is opened again.</summary>
    private async Task ClaimAll()
    {
        if (_claiming || !IsOwn)
            return;
        _claiming = true;
        bool any = false;
        try
        {
            await Wait.Seconds(LookAround, Disabled); // shows the page for a moment before the first window covers it
            foreach (ZMedalGridItemData medal in _adapter.Data.Where(medal => medal.HasReward).ToArray())
            {
                MedalItemOnClick(medal);
                while (medal.HasReward && await ZClient.Instance!.AchievementReward(medal.CoreID) is var ack && ack.Succeed())
                {
                    any = true;
                    new ZentorEventResourceChangedArgs().SendEvent(); // for the prices below the profile
                    int before = medal.Grade;
                    medal.Assign(AchievementEntity.Resolve(medal.CoreID)!, medal.CoreID);
                    if (await UIWindowManager.Instance!.OpenWindow<UIMedalCompletedWindow>(window =>
                        window.Assign(medal, before, ack.Reward ?? [])) is { } shown)
                    {
                        shown.PlayTimelineEffect();
                        await shown.WaitFinish();
                    }

                    new ZentorEventPlayerInfoMedalCompletedArgs().SendEvent();
                    if (!IsRunning)
                        return;
                    MedalItemOnClick(medal); // selected after its window, so that the new grade isn't revealed before
                }
            }
        }
        finally
        {
            _claiming = false;
            if (any && GameEventManager.HasInstance()) // the manager may be gone when the program ends
                new ZentorEventArgs(EGameEvent.UI_CHECK_PLAYER_RESOURCE_CHANGE).SendEvent(); // lets the resource bar count up the rewards
        }
    }
}
