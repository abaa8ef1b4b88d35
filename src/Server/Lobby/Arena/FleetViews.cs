/*
 * Turns an arena fleet into a protobuf message and that into Base64 text, for real players and
 * invented rivals alike. A real player's fleet is found through the entity ids that the account
 * holds, while a rival's comes from a design row and needs only its skins looked up. Both ways end
 * in ToText, so the reader gets one format for either kind of pilot.
 */
using Google.Protobuf;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>An arena fleet as other players see it: a <see cref="PVPPlayerView"/> as text.</summary>
public sealed class FleetViews(AllDataSheet design)
{
    /// <summary>Of the four places beside the leader the first two are for wingmen, the others for supports.</summary>
    private const int Wingmen = 2;

    /// <summary>Empty for a player without a fleet.</summary>
    public string Of(Player player)
    {
        // Only the first of the account's fleets is shown, whichever one the player last raced
        // with.
        if (player.All<FleetPVP>(player.Account.FleetPVP).FirstOrDefault() is not { } fleet
            || player.All<AirplaneEntity>(fleet.Leader).FirstOrDefault() is not { } leader)
        {
            return "";
        }

        // The fleet stores entity ids, but others can't look those up, so the view carries
        // templates, with 0 where nothing is found.
        var view = new PVPPlayerView
        {
            Leader = leader.Template, LSkin = leader.Skin, LPower = fleet.LPower, LSpeed = fleet.LSpeed,
            LeaderEquipment = player.Find<SpecialEquipmentEntity>(fleet.LeaderEquipment)?.Template ?? 0,
            LeaderS1 = player.Find<SkillEntity>(fleet.LeaderS1)?.Template ?? 0,
            LeaderS2 = player.Find<SkillEntity>(fleet.LeaderS2)?.Template ?? 0,
        };
        // Both lists run parallel to AirplaneList and are matched by index; a list that is too
        // short gives 0.
        int[] power = Errands.Numbers(fleet.PowerList), speed = Errands.Numbers(fleet.SpeedList);
        // A place whose aircraft isn't found is still added, with zeros, so that later ones don't
        // move up. Of four places, 0 and 1 become wingmen, 2 and 3 supports.
        for (int i = 0; i < (fleet.AirplaneList?.Count ?? 0); i++)
        {
            AirplaneEntity? aircraft = player.Find<AirplaneEntity>(fleet.AirplaneList![i].ID);
            WingmanEntity? pilot = player.Find<WingmanEntity>(fleet.WingmanList?.ElementAtOrDefault(i).ID ?? 0);
            (i < Wingmen ? view.Wingmans : view.Supports).Add(new PVPWingmanGroup
            {
                Airplane = aircraft?.Template ?? 0, Skin = aircraft?.Skin ?? 0, Wingman = pilot?.Template ?? 0, WingmanLv = pilot?.Lv ?? 0,
                Power = power.ElementAtOrDefault(i), Speed = speed.ElementAtOrDefault(i),
            });
        }

        return ToText(view);
    }

    public string Of(Rivals.Rival rival)
    {
        PVPAIData fleet = rival.Fleet;
        return ToText(new PVPPlayerView
        {
            Leader = fleet.Leader.PID, LSkin = SkinOf(fleet.Leader.PID), LPower = fleet.Leader.PS, LSpeed = fleet.Leader.SS,
            LeaderEquipment = fleet.SpecialEquipmentID,
            LeaderS1 = fleet.SkillID.FirstOrDefault(), LeaderS2 = fleet.SkillID.ElementAtOrDefault(1),
            Wingmans = { fleet.Wingmans.Select(ToView) }, Supports = { fleet.Supports.Select(ToView) },
        });
    }

    private PVPWingmanGroup ToView(AIPlane plane) =>
        new()
        {
            Airplane = plane.PID, Skin = SkinOf(plane.PID), Wingman = plane.WID, WingmanLv = plane.WLV, Power = plane.PS, Speed = plane.SS,
        };

    /// <summary>
    /// A rival owns no skins and wears the first one its aircraft lists; 0 if the aircraft is
    /// unknown or lists none.
    /// </summary>
    private long SkinOf(long aircraft) => design.Airplanes.GetValueOrDefault(aircraft)?.SkinID.FirstOrDefault() ?? 0;

    private static string ToText(PVPPlayerView view) => Convert.ToBase64String(view.ToByteArray());
}
