/*
 * Builds a player who has everything, in one change on the account. Complete raises levels and
 * aircraft first, then wins the main stages for as long as one is open without an S, and then
 * fills items, pilots and the rest of the career. The helpers run only inside that change and
 * write straight to the player's entities. Their order matters: each adds what is missing first
 * and then reads the backpack, so that new entries are raised too.
 */
using System.Text.Json;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Lobby;
using Zentor.Server.State;

namespace Zentor.Server;

// The game's oldest player.
public sealed partial class Patron
{
    private const int Plenty = 100_000_000;

    /// <summary>
    /// Makes a player who has everything: each aircraft with all levels, components and paints, all helmets,
    /// pilots and skills at their best, the workshop, the campaign on all difficulties, all medals and the highest rank.
    /// </summary>
    public void Complete(long account) => Change(account, player =>
    {
        // Conditions compares both levels with what a row asks for, so they are raised before
        // IsNext looks for open stages.
        levels.AddPlayerExp(player, Plenty);
        levels.AddTechnologyExp(player, Plenty);
        CompleteAircraft(player); // before the chapters that ask for them
        while (design.Stages.Keys.Order().FirstOrDefault(IsNext) is > 0 and var next)
            flights.Win(player, next, null, null, reputation: 4000, [0, 0, 0], kills: 120, mileage: 900, new Flights.Report());
        // Coins come to 2,400,000, stones to 24,000 and other items to 40 each.
        foreach ((long id, Item item) in design.Items)
            items.Give(player, id, item.Type is ItemType.Coin ? Rich : item.Type is ItemType.Stone ? Rich / 100 : 40);
        CompletePilots(player);
        CompleteCareer(player);
        accounts.EndTutorial(player); // with all that is open by now
        return true;

        // The search starts again from the lowest id after each win, because a win can open
        // further stages. It ends when no main stage is both open and without an S record, as
        // FirstOrDefault then gives 0. So each win must raise StageS, or the same stage would come
        // up forever.
        bool IsNext(long stage) =>
            design.Stages[stage].GameMode == GameMode.Main && player.Records[Record.StageS, stage] == 0 && flights.IsOpen(player, stage);
    });

    private void CompleteAircraft(Player player)
    {
        Account account = player.Account;
        // Templates that the player owns are left out, so a second run adds no further copies.
        foreach (long id in design.Airplanes.Keys
            .Except(player.All<AirplaneEntity>(account.AirplaneBackpack).Select(owned => owned.Template)).ToArray())
        {
            items.AddAircraft(player, id);
        }

        foreach (long skin in design.AirplaneSkins.Keys)
            items.AddSkin(player, skin);
        // Goes through the whole backpack, with the aircraft just added and those the player had
        // before.
        foreach (AirplaneEntity aircraft in player.All<AirplaneEntity>(account.AirplaneBackpack))
        {
            Airplane row = design.Airplanes[aircraft.Template];
            AirplaneSlots slots = Parts.SlotsOf(aircraft);
            foreach (EAirplaneEquipmentType part in AirplaneParts.All)
            {
                IList<EquipmentLV> track = row.TrackOf(part);
                // The level is the number of rows in the track; a part without rows still gets
                // level 1.
                aircraft.SetLevel(part, Math.Max(1, track.Count));
                // Components fit by series and by part. Their category counts from 1 and the part
                // from 0, so part 0 takes category 1.
                ILookup<Rarity, long> fitting = design.Items
                    .Where(item => item.Value.Type == ItemType.Components
                        && item.Value.Series == row.Series && (int)item.Value.WeaponCategory == (int)part + 1)
                    .ToLookup(item => item.Value.Rarity, item => item.Key);
                for (int level = 1; level <= track.Count; level++)
                    foreach ((Rarity rarity, long room) in new[]
                    {
                        (Rarity.Common, track[level - 1].Slot?.C ?? 0),
                        (Rarity.Rare, track[level - 1].Slot?.R ?? 0),
                        (Rarity.Epic, track[level - 1].Slot?.E ?? 0),
                    })
                    {
                        // Only the free room is filled: with room for 3 and 1 installed, two are
                        // added. Installed has to return the list inside the slots, since the
                        // growing count ends the loop. Where there is room, the design needs a
                        // fitting component of that rarity, or First throws.
                        for (IList<long> installed = Parts.Installed(slots, part, level, rarity); installed.Count < room;)
                            installed.Add(fitting[rarity].First());
                    }
            }

            Parts.SetSlots(aircraft, slots);
        }
    }

    private void CompletePilots(Player player)
    {
        foreach ((long id, Wingman row) in design.Wingmen)
        {
            WingmanEntity pilot = items.AddPilot(player, id);
            // Stars count from 0 here, so six rows of StarInfo give star 5.
            pilot.Star = row.StarInfo.Count - 1;
            pilot.SExp = 0;
            pilot.SLv1 = (int)row.UpgradeSkill[0].MaxLV;
            pilot.SLv2 = (int)row.UpgradeSkill[1].MaxLV;
            levels.AddPilotExp(pilot, Plenty);
        }
    }

    /// <summary>The player's own skills, the workshop, medals and rank.</summary>
    private void CompleteCareer(Player player)
    {
        Account account = player.Account;
        foreach (long skill in design.PlayerSkills.Keys)
            items.AddSkill(player, skill);
        foreach (SkillEntity skill in player.All<SkillEntity>(account.SkillBackpack))
            skill.Lv = (int)design.PlayerSkills[skill.Template].UpgradeSkill[0].MaxLV;
        foreach (SpecialEquipmentEntity equipment in player.All<SpecialEquipmentEntity>(account.SpEquipBackpack))
            equipment.Lv = (int)design.SpecialEquipments[equipment.Template].UpgradeSkill[0].MaxLV;
        // Only ids that the account's levels already list are written, each with its highest
        // level.
        account.BattleItems = JsonSerializer.Serialize(account.BattleItemLevels().Keys
            .ToDictionary(id => id, id => design.BattleItems[id].UpgradeSkill[0].MaxLV));
        foreach (AchievementEntity medal in player.All<AchievementEntity>(account.Achievements))
        {
            // Medal levels count from 1, so the number of phases is the last level. Done makes
            // Deeds.Update leave the medal alone from then on.
            medal.Level = design.Achievement[medal.Template].Phase.PD.Count;
            medal.Done = true;
            medal.HasReward = false;
        }

        account.MedalCopper = account.MedalSilver = account.MedalGold = design.Achievement.Count;
        // Reputation that is already higher is kept.
        account.Reputation = Math.Max(account.Reputation, (int)design.Commissions.Values.Max(rank => rank.NextLVReputation));
        account.Commission = design.Commissions.Values.Max(rank => rank.Index);
        // Moves the unspent points into Property1. They are cleared afterwards, so a second run
        // adds nothing.
        account.Property1 += account.PropertyPoint;
        account.PropertyPoint = 0;
    }
}
