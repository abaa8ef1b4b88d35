using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>One crew of an errand: what is wanted above, then aircraft and pilot, and what they add to the chance.</summary>
public sealed class UIDeploymentTeam : Component
{
    [FromTemplate] private readonly UIWingmanFormation _uiWingmanFormation = null!;
    [FromTemplate] private readonly UIDeploymentItem _type = null!;
    [FromTemplate] private readonly UIDeploymentItem _tier = null!;
    [FromTemplate] private readonly UIText _TextTeamChance = null!;

    /// <summary>They are in the air.</summary>
    [FromTemplate] private readonly SceneObject _TeamMissionRunning = null!;

    /// <summary>The errand needs fewer crews.</summary>
    [FromTemplate] private readonly SceneObject _TeamMissionDisable = null!;

    public UIButton AircraftButton => _uiWingmanFormation.AircraftBtn;

    public UIButton PilotButton => _uiWingmanFormation.PilotBtn;

    public void Show(ZDeploymentGridItemData mission, int team)
    {
        bool needed = team < mission.Number, editable = needed && mission.IsFree;
        bool aircraft = mission.AirplaneArray[team] != null, pilot = mission.PilotArray[team] != null;
        AircraftButton.Interactable = PilotButton.Interactable = editable;
        _TeamMissionDisable.SetActive(!needed);
        SetRunning(needed && !mission.IsFree);
        _type.Assign(mission.TypeArray[team], (int?)mission.AirplaneArray[team]?.Design.Label, needed);
        _tier.Assign(mission.TierArray[team], (int?)mission.AirplaneArray[team]?.Design.Tier, needed);
        _uiWingmanFormation.Aircraft.Assign(mission.AirplaneArray[team], useFullImage: false, 0);
        _uiWingmanFormation.Aircraft.ShowAddTip(editable && !aircraft);
        _uiWingmanFormation.Pilot.Assign(mission.PilotArray[team]);
        _uiWingmanFormation.Pilot.ShowAddTip(editable && !pilot);
        // Red only once somebody was chosen: an errand that nobody has touched isn't wrong.
        _uiWingmanFormation.RedFrameAircraft.SetActive(editable && mission.HasCrew && !aircraft);
        _uiWingmanFormation.RedFramePilot.SetActive(editable && mission.HasCrew && !pilot);
        bool match = needed && mission.IsMatch(team);
        _uiWingmanFormation.LightFrameAircraft.SetActive(match);
        _uiWingmanFormation.LightFramePilot.SetActive(match);
        _TextTeamChance.Text = needed && (aircraft || pilot) ? $"{mission.TeamChanceArray[team]:N2}%" : "";
    }

    public void SetRunning(bool running) => _TeamMissionRunning.SetActive(running);
}
