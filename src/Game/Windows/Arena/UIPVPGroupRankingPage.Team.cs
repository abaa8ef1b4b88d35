/*
 * Checks the arena fleet, shows its power and state, and leads from there to the fleet editor or
 * into a race. RefreshFleetAndGroupingInfo stores in _isFleetLegal whether the fleet can take off;
 * RefreshGroupingButton and the tap on the race button read that value, so the fleet has to be
 * refreshed before the button. Both also rely on the stage and energy cost that
 * UpdateDesignAndStage sets.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

// The arena's fleet, and the button that starts a race.
public sealed partial class UIPVPGroupRankingPage
{
    /// <summary>
    /// Above the fleet's power, one at a time. The second one shows while the player could fill more places, the third one while the fleet
    /// can't take off.
    /// </summary>
    [FromTemplate] private readonly SceneObject _goYourFleet = null!;
    [FromTemplate] private readonly SceneObject _goPlacesAreEmpty = null!;
    [FromTemplate] private readonly SceneObject _goCrewIsIncomplete = null!;

    [FromTemplate] private readonly UIText _textTeamCP = null!;
    [FromTemplate] private readonly UIButton _btnTeamEditor = null!;
    [FromTemplate] private readonly SceneObject _goTeamEditorEffect = null!;
    [FromTemplate] private readonly UIButton _btnGrouping = null!;
    [FromTemplate] private readonly SceneObject _goGroupingEffect = null!;
    [FromTemplate] private readonly UIText _textGroupingNormal = null!;
    [FromTemplate] private readonly UIText _textGroupingRestTime = null!;
    [FromTemplate] private readonly UIText _textGroupingTeaTime = null!;
    [FromTemplate] private readonly UIText _textCostAP = null!;
    [FromTemplate] private readonly UIImage _imageCostAP = null!;

    /// <summary>
    /// Result of the last RefreshFleetAndGroupingInfo. It is stale after a change of the fleet
    /// until that method runs again, which happens when the formation window closes.
    /// </summary>
    private bool _isFleetLegal;

    /// <summary>True when the fleet has a leader and each other aircraft has a pilot.</summary>
    public static bool CheckIsPVPFleetLegal(FleetPVP? fleet)
    {
        // A missing fleet or an empty leader list doesn't match the pattern either, and so counts
        // as illegal.
        if (fleet?.Leader is not [var leader, ..] || ZUtility.GetAircraftData(leader.ID) == null)
            return false;
        // Aircraft and pilot must both be there or both be missing. An empty place is therefore
        // legal, while an aircraft without a pilot, or a pilot without an aircraft, is not. A
        // wingman list that is too short counts as a missing pilot.
        for (int i = 0; i < (fleet.AirplaneList?.Count ?? 0); i++)
            if (ZUtility.GetAircraftData(fleet.AirplaneList![i].ID) == null
                != (ZUtility.GetPilotData(fleet.WingmanList?.ElementAtOrDefault(i).ID ?? 0) == null))
            {
                return false;
            }

        return true;
    }

    public void RefreshFleetAndGroupingInfo()
    {
        FleetPVP? fleet = ZUtility.GetPVPFleetEntity(0);
        ZUtility.GetPVPFleetMightAndSpeed(fleet, out int might, out _);
        _textTeamCP.Text = NumberTexts.Grouped[might];
        _isFleetLegal = CheckIsPVPFleetLegal(fleet);
        _goTeamEditorEffect.SetActive(IsOpen && !_isFleetLegal);
        bool hasRoom = ZUtility.GetPVPFleetData(0)?.HasRoom(_stageID) == true;
        // An illegal fleet takes precedence over free places, so exactly one of the three objects
        // is active.
        _goYourFleet.SetActive(_isFleetLegal && !hasRoom);
        _goPlacesAreEmpty.SetActive(_isFleetLegal && hasRoom);
        _goCrewIsIncomplete.SetActive(!_isFleetLegal);
    }

    public void RefreshGroupingButton()
    {
        // An unknown cost is -1, which any energy from 0 up covers, so it doesn't keep the button
        // from being ready.
        bool hasEnergy = GameTools.GetCurrentAP() >= _requiredAP, ready = IsOpen && _isFleetLegal && hasEnergy;
        ZUtility.ShowCost(_textCostAP, _requiredAP, hasEnergy);
        _btnGrouping.Interactable = IsOpen;
        _btnGrouping.LooksDisabled = !ready; // a tap on the button then explains what is missing
        _goGroupingEffect.SetActive(ready);
        _textGroupingNormal.Object.SetActive(IsOpen);
        _textGroupingRestTime.Object.SetActive(!HasPVP || Arena.IsPVPRestDay);
        _textGroupingTeaTime.Object.SetActive(HasPVP && Arena.IsPVPTeaTime);
        // A cost of 0 is shown, while the -1 for an unknown cost hides icon and number.
        _imageCostAP.Object.SetActive(IsOpen && _requiredAP >= 0);
        _textCostAP.Object.SetActive(IsOpen && _requiredAP >= 0);
    }

    private Task ButtonTeamEditorOnClick()
    {
        // Stage, player info and group are handed over before the window opens, so that they are
        // in place while it loads.
        ZUtility.HandOverFlight(_stageID);
        GameData.SetData(ZDefine.KEY_PVP_INFO_IN_FORMATION, Arena.PlayerPVPInfo);
        GameData.SetData(ZDefine.KEY_PVP_GROUP_PLAYER_DATA_IN_FORMATION, Arena.GroupPlayerDataList);
        return UIWindowManager.Instance!.OpenWindow(ZDefine.WINDOW_FORMATION);
    }

    private async Task ButtonGroupingOnClick()
    {
        // Energy is checked before the fleet: when both are lacking, the tap leads to the charging
        // window and the fleet isn't mentioned.
        if (GameTools.GetCurrentAP() < _requiredAP)
        {
            ZUtility.Open<UIEnergyChargingWindow>();
            return;
        }

        if (!_isFleetLegal)
        {
            ZUtility.ShowFloatingWindow(LocalizationManager.Get(ZDefine.LOCALIZATION_FORMATION_ILLEGAL_FLEET), showIcon: true);
            return;
        }

        ZUtility.HandOverFlight(_stageID);
        // Enter saves the group list passed here once its window is open. ListBeforeRise reads it
        // after the race to show the player's old place.
        await UIPVPGroupingWindow.Enter(_stageID, _requiredAP, _imageCostAP.Object, Arena.GroupPlayerDataList);
    }
}
