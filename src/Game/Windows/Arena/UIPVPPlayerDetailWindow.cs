/*
 * Fetches an arena player's fleet from the server and lays it out as a leader, wingmen and
 * supports, with their might and speed added up. Open requests the data and opens the window only
 * when the answer succeeded; Show then decodes the text through Read and fills the fields. An ID
 * of 0 in the message stands for an empty slot and becomes null before it reaches a widget.
 * Protobuf reads unset numbers as 0, so a sparse fleet, like the default one, takes the same path
 * as a full one.
 */
using Google.Protobuf;
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A player of the arena, with the fleet.</summary>
public sealed class UIPVPPlayerDetailWindow : UIGenericWindow
{
    /// <summary>A wingman's place.</summary>
    public sealed class Place
    {
        public UIFormationAircraftInfo Aircraft = null!;
        public UIFormationPilotInfo Pilot = null!;
        public UIMightInfo Might = null!;

        /// <summary>Shown when pilot and aircraft have the same type.</summary>
        public SceneObject LightFrame = null!;
    }

    /// <summary>
    /// Aircraft ID of the fleet shown when the data can't be read. It is the only field set there,
    /// so the other slots are empty and the totals are 0.
    /// </summary>
    private const long DefaultLeader = 210200;

    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UIImage _imagePortrait = null!;
    [FromTemplate] private readonly UIImage _imageCommission = null!;
    [FromTemplate] private readonly UIFormationAircraftInfo _uiLeaderAircraft = null!;
    [FromTemplate] private readonly UIFormationSpEquipInfo _uiLeaderSpEquip = null!;
    [FromTemplate] private readonly UIFormationSkillInfo _uiLeaderSkillA = null!;
    [FromTemplate] private readonly UIFormationSkillInfo _uiLeaderSkillB = null!;
    [FromTemplate] private readonly UIMightInfo _uiLeaderMight = null!;
    /// <summary>
    /// The length of this array and the next decides how many teams are shown and how many count in
    /// the totals.
    /// </summary>
    [FromTemplate] private readonly Place[] _uiWingmen = null!;
    [FromTemplate] private readonly Place[] _uiSupports = null!;

    /// <summary>Explains the light frames, if there are any.</summary>
    [FromTemplate] private readonly SceneObject _goSameType = null!;

    [FromTemplate] private readonly UIMightInfo _uiTotalMight = null!;
    [FromTemplate] private readonly UIMightInfo _uiTotalSpeed = null!;

    /// <summary>Loads the fleet and opens the window. A player without a score has no fleet to show.</summary>
    /// <param name="isMaster">True when the player was chosen in the world ranking.</param>
    public static async Task Open(UIPVPWindow.PlayerData player, bool isMaster)
    {
        // Stops before any request is sent; the player gets a message instead of the window.
        if (player.Score < 1)
        {
            ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
            {
                Title = LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_PLAYER_DETAIL_NO_SCORE_TITLE),
                Msg = LocalizationManager.Get(ZDefine.LOCALIZATION_PVP_PLAYER_DETAIL_NO_SCORE_MSG),
            });
            return;
        }

        NetGetPVPPlayerViewAck ack = await ZClient.Instance!.GetPVPPlayerView(player.AccID, isMaster);
        if (ack.Succeed())
            await UIWindowManager.Instance!.OpenWindow<UIPVPPlayerDetailWindow>(window => window.Show(player, ack.FleetPData));
    }

    /// <param name="fleetData">A <see cref="PVPPlayerView"/> in base 64. If it can't be read, the default fleet is shown.</param>
    public void Show(UIPVPWindow.PlayerData playerData, string? fleetData)
    {
        _textName.Text = playerData.Name;
        // The pictures load on their own and nothing waits for them, which keeps Show synchronous.
        ZUtility.Show(_imagePortrait,
            ZUtility.GetCachedSprite(ZContentManager.Assets.GetHelmet(playerData.Helmet).SmallImageAddr)).Forget();
        ZUtility.Show(_imageCommission,
            ZUtility.GetCachedSprite(ZContentManager.Assets.GetCommission(playerData.Commission).ImageAddr)).Forget();

        // Read returns a fleet even for missing or broken text, so nothing below has to check for
        // null.
        PVPPlayerView fleet = Read(fleetData);
        _uiLeaderAircraft.Assign(AircraftOf(fleet.Leader), useFullImage: true, fleet.LSkin);
        _uiLeaderSpEquip.Assign(fleet.LeaderEquipment == 0 ? null : ZUtility.GetDummySpEquipData(fleet.LeaderEquipment));
        _uiLeaderSkillA.Assign(fleet.LeaderS1 == 0 ? null : ZUtility.GetDummySkillData(fleet.LeaderS1));
        _uiLeaderSkillB.Assign(fleet.LeaderS2 == 0 ? null : ZUtility.GetDummySkillData(fleet.LeaderS2));
        _uiLeaderMight.Assign(fleet.LPower, 0, 0);
        Show(_uiWingmen, fleet.Wingmans);
        Show(_uiSupports, fleet.Supports);
        // Reads the frames that the two calls above have just set, so it must come after both.
        _goSameType.SetActive(_uiWingmen.Concat(_uiSupports).Any(place => place.LightFrame.ActiveSelf));
        // Only teams that have a place are counted, so the totals match what is on the screen.
        // With 4 places and 6 teams the last two add nothing; with fewer teams than places, Take
        // gives what there is.
        PVPWingmanGroup[] shown = [.. fleet.Wingmans.Take(_uiWingmen.Length), .. fleet.Supports.Take(_uiSupports.Length)];
        _uiTotalMight.Assign(fleet.LPower + shown.Sum(team => team.Power), 0, 0);
        _uiTotalSpeed.Assign(fleet.LSpeed + shown.Sum(team => team.Speed), 0, 0);
    }

    private static void Show(Place[] places, IList<PVPWingmanGroup> teams)
    {
        for (int i = 0; i < places.Length; i++)
        {
            // A place without a team gets an empty message, whose zeros clear whatever the place
            // showed before. With 3 places and 1 team, places 1 and 2 go this way.
            PVPWingmanGroup team = teams.ElementAtOrDefault(i) ?? new PVPWingmanGroup();
            ZAircraftData? aircraft = AircraftOf(team.Airplane);
            ZPilotData? pilot = team.Wingman == 0 ? null : ZUtility.GetDummyPilotData(team.Wingman);
            places[i].Aircraft.Assign(aircraft, useFullImage: false, team.Skin);
            places[i].Pilot.Assign(pilot);
            if (pilot != null)
                places[i].Pilot.SetPVPViewLevel((int)team.WingmanLv);
            places[i].Might.Assign(team.Power, 0, 0);
            // Both must be there before their labels are compared; an empty slot never lights the
            // frame.
            places[i].LightFrame.SetActive(aircraft != null && pilot != null && aircraft.Design.Label == pilot.Design.Label);
        }
    }

    private static ZAircraftData? AircraftOf(long designID) => designID == 0 ? null : ZUtility.GetDummyAircraftData(designID);

    private static PVPPlayerView Read(string? fleetData)
    {
        // Empty text and the two caught errors all end at the default fleet below. FormatException
        // comes from bad base 64, InvalidProtocolBufferException from bytes that aren't a valid
        // message; other exceptions pass through to the caller.
        try
        {
            if (!string.IsNullOrEmpty(fleetData))
                return PVPPlayerView.Parser.ParseFrom(Convert.FromBase64String(fleetData));
            Log.Error("Empty fleet data, show default fleet instead");
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            Log.Error(error, "A rival's fleet can't be read");
        }

        return new PVPPlayerView { Leader = DefaultLeader };
    }
}
