/*
 * Spends what improves the player and the crew, once in each visit, after the rewards are
 * collected and before Spend uses coins on aircraft and parts. Train goes through talent points,
 * pilots' stars, manuals and the workshop in turn. It tries each step and lets the servers'
 * refusal end it.
 */
using System.Text.Json;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Workbench.Month;

/// <summary>What makes the player and the crew better: talent, manuals, badges, and the workshop.</summary>
internal sealed partial class MonthPlayer
{
    private void Train()
    {
        while (Account.PropertyPoint > 0 && SpendTalent())
        {
        }

        // The copy keeps the loop steady while the answers change the crew.
        foreach (WingmanEntity pilot in line.All<WingmanEntity>(Account.WingmanBackpack).ToArray())
        {
            bool stranger = pilot.Star == 0;
            // Legends rise for badges; the bar's pilots do so by themselves.
            while (line.Try<NetWingmanStarUpgrade, NetWingmanStarUpgradeAck>(new(Header, pilot.SerialNumber)))
                Bought.Add(stranger ? "a legend" : "a legend's star");
        }

        foreach (ItemEntity manual in line.All<ItemEntity>(Account.ItemBackpack)
            .Where(item => design.Items.GetValueOrDefault(item.Template)?.Type == ItemType.TrainingManual).ToArray())
        {
            // The pilots are sorted anew for each manual, since the one before may have raised a
            // level. With levels 3, 5 and 9, the pilot at 3 is offered the whole stack first, and
            // the one at 5 only if that is refused.
            foreach (WingmanEntity pilot in line.All<WingmanEntity>(Account.WingmanBackpack)
                .Where(pilot => pilot.Star > 0).OrderBy(pilot => pilot.Lv).ToArray())
            {
                if (line.Try<NetWingmanGiveExp, NetWingmanGiveExpAck>(
                    new(Header, pilot.SerialNumber, [new RewardItem(manual.ID, manual.Count)])))
                {
                    break;
                }
            }
        }

        // Special equipment goes first, lowest level first; battle items are tried only if none of
        // it could be upgraded.
        if (ImproveWorkshop())
            Bought.Add("a step in the workshop");
    }

    /// <summary>One point, for what has the fewest.</summary>
    private bool SpendTalent()
    {
        int[] spent = [Account.Property1, Account.Property2, Account.Property3];
        // The first of equals wins: 4, 2, 2 gives index 1, so the request carries 0, 1, 0.
        int next = Array.IndexOf(spent, spent.Min());
        return line.Try<NetPropertyPointUse, NetPropertyPointUseAck>(new(Header, next == 0 ? 1 : 0, next == 1 ? 1 : 0, next == 2 ? 1 : 0));
    }

    /// <summary>One step a visit, since coins are for parts.</summary>
    private bool ImproveWorkshop() =>
        line.All<SpecialEquipmentEntity>(Account.SpEquipBackpack).OrderBy(equipment => equipment.Lv).ToArray()
            .Any(equipment => line.Try<NetSpecialEquipmentUpgrade, NetSpecialEquipmentUpgradeAck>(new(Header, equipment.SerialNumber)))
        || Levels(Account.BattleItems).OrderBy(item => item.Value)
            .Any(item => line.Try<NetBattleItemUpgrade, NetBattleItemUpgradeAck>(new(Header, item.Key)));

    /// <summary>
    /// Reads levels by item id: {"12":3} is item 12 at level 3. Text of no length means no items,
    /// and is caught here because the JSON reader would throw on it.
    /// </summary>
    private static Dictionary<long, int> Levels(string json) =>
        json.Length == 0 ? [] : JsonSerializer.Deserialize<Dictionary<long, int>>(json)!;
}
