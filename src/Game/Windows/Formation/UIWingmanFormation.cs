using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A place for an aircraft and its pilot.</summary>
public sealed class UIWingmanFormation
{
    /// <summary>A row of the sheet SystemUnlock.</summary>
    private const long Errands = 41000600;

    public UIButton AircraftBtn = null!;
    public UIButton PilotBtn = null!;
    public UIMightInfo Might = null!;

    /// <summary>Some pilots add to it rather than to the power.</summary>
    public UIMightInfo Speed = null!;

    public UIFormationAircraftInfo Aircraft = null!;
    public UIFormationPilotInfo Pilot = null!;

    /// <summary>Both know the same trade. Only errands ask for that, so it isn't shown before there are any.</summary>
    public SceneObject LightFrameAircraft = null!, LightFramePilot = null!;

    /// <summary>This half is missing.</summary>
    public SceneObject RedFrameAircraft = null!, RedFramePilot = null!;

    /// <summary>Shows a team and works out its power. An empty half asks for somebody when both halves can be filled.</summary>
    public void Show(UIFormationWindow.ZFormationInfo team, bool freeAircraft, bool freePilots)
    {
        bool aircraft = team.Aircraft != null, pilot = team.Pilot != null;
        Aircraft.Assign(team.Aircraft, useFullImage: false, 0);
        Aircraft.ShowAddTip(!aircraft && freeAircraft && (pilot || freePilots));
        Pilot.Assign(team.Pilot);
        Pilot.ShowAddTip(!pilot && freePilots && (aircraft || freeAircraft));
        ZUtility.GetWingmanTeamMightAndSpeed(team.Aircraft, aircraft ? team.Pilot : null, out team.CalculatedMight, out team.CalculatedSpeed); // on foot nobody is fast
        Might.Object.SetActive(aircraft);
        Might.Assign(team.CalculatedMight, 0, 0);
        Speed.Object.SetActive(aircraft);
        Speed.Assign(team.CalculatedSpeed, 0, 0);
        bool match = aircraft && pilot && team.Aircraft!.Design.Label == team.Pilot!.Design.Label && ZUtility.IsSystemUnlocked(Errands);
        LightFrameAircraft.SetActive(match);
        LightFramePilot.SetActive(match);
        RedFrameAircraft.SetActive(pilot && !aircraft);
        RedFramePilot.SetActive(aircraft && !pilot);
    }
}
