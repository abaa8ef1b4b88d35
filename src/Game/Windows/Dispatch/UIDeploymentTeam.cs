using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A team of a dispatch mission: the preferred type and tier, its aircraft and pilot, and what they add to the chance.</summary>
public sealed class UIDeploymentTeam : Component
{
    [FromTemplate] private readonly UIWingmanFormation _uiWingmanFormation = null!;
    [FromTemplate] private readonly UIDeploymentItem _type = null!;
    [FromTemplate] private readonly UIDeploymentItem _tier = null!;
    [FromTemplate] private readonly UIText _TextTeamChance = null!;

    /// <summary>Shown while the team is on the mission.</summary>
    [FromTemplate] private readonly SceneObject _TeamMissionRunning = null!;

    /// <summary>Shown when the mission needs fewer teams.</summary>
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
        // Only after the first choice: a mission that the player hasn't touched shows no missing parts.
        _uiWingmanFormation.RedFrameAircraft.SetActive(editable && mission.HasCrew && !aircraft);
        _uiWingmanFormation.RedFramePilot.SetActive(editable && mission.HasCrew && !pilot);
        bool match = needed && mission.IsMatch(team);
        _uiWingmanFormation.LightFrameAircraft.SetActive(match);
        _uiWingmanFormation.LightFramePilot.SetActive(match);
        _TextTeamChance.Text = needed && (aircraft || pilot) ? $"{mission.TeamChanceArray[team]:N2}%" : "";
    }

    public void SetRunning(bool running) => _TeamMissionRunning.SetActive(running);
}
