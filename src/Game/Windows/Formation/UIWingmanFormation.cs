using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A place for an aircraft and its pilot.</summary>
public sealed class UIWingmanFormation
{
    public UIButton AircraftBtn = null!;
    public UIButton PilotBtn = null!;
    public UIMightInfo Might = null!;

    /// <summary>Speed of the team, because some pilots improve it instead of the combat power.</summary>
    public UIMightInfo Speed = null!;

    public UIFormationAircraftInfo Aircraft = null!;
    public UIFormationPilotInfo Pilot = null!;

    /// <summary>
    /// Shown when aircraft and pilot have the same type. Only dispatch missions need that, so it isn't shown before they are unlocked.
    /// </summary>
    public SceneObject LightFrameAircraft = null!, LightFramePilot = null!;

    /// <summary>Marks the missing half.</summary>
    public SceneObject RedFrameAircraft = null!, RedFramePilot = null!;

    /// <summary>Shows a team and calculates its combat power. An empty half is marked when the player could fill both.</summary>
    public void Show(UIFormationWindow.ZFormationInfo team, bool freeAircraft, bool freePilots)
    {
        bool aircraft = team.Aircraft != null, pilot = team.Pilot != null;
        Aircraft.Assign(team.Aircraft, useFullImage: false, 0);
        Aircraft.ShowAddTip(!aircraft && freeAircraft && (pilot || freePilots));
        Pilot.Assign(team.Pilot);
        Pilot.ShowAddTip(!pilot && freePilots && (aircraft || freeAircraft));
        // A pilot without an aircraft adds no speed.
        ZUtility.GetWingmanTeamMightAndSpeed(team.Aircraft, aircraft ? team.Pilot : null,
            out team.CalculatedMight, out team.CalculatedSpeed);
        Might.Object.SetActive(aircraft);
        Might.Assign(team.CalculatedMight, 0, 0);
        Speed.Object.SetActive(aircraft);
        Speed.Assign(team.CalculatedSpeed, 0, 0);
        bool match = aircraft && pilot && team.Aircraft!.Design.Label == team.Pilot!.Design.Label
            && ZUtility.IsSystemUnlocked(ZDefine.SYSTEM_UNLOCK_ID_DISPATCH);
        LightFrameAircraft.SetActive(match);
        LightFramePilot.SetActive(match);
        RedFrameAircraft.SetActive(pilot && !aircraft);
        RedFramePilot.SetActive(aircraft && !pilot);
    }
}
