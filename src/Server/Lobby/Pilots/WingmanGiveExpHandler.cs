/*
 * Turns training manuals into experience for one pilot. A first pass over the request checks the
 * stacks and adds up their worth, and only a second pass takes them, so a refusal leaves the
 * player unchanged.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Trains a pilot with manuals.</summary>
public sealed class WingmanGiveExpHandler(AllDataSheet design, Levels levels, Items items, Deeds deeds)
    : IPlayerHandler<NetWingmanGiveExp, NetWingmanGiveExpAck>
{
    public RESULT Handle(Player player, NetWingmanGiveExp request, ref NetWingmanGiveExpAck ack)
    {
        // Pilots added by a drink or gift begin at star 0 and can't be trained until they have a
        // star.
        if (player.Find<WingmanEntity>(request.WingmanID) is not { Star: > 0 } pilot)
            return RESULT.ERROR_INVALID_ENTITY;
        if (pilot.Lv >= levels.HighestLevel(pilot))
            return RESULT.ERROR_MAX_LEVEL;
        double exp = 0;
        foreach (RewardItem used in request.UseItems)
        {
            if (player.Find<ItemEntity>(used.cid.ID) is not { } stack || used.num < 1 || used.num > stack.Count)
                return RESULT.ERROR_SHORT_OF_RESOURCE;
            if (design.Items.GetValueOrDefault(stack.Template) is not { Type: ItemType.TrainingManual } manual)
                return RESULT.ERROR_NOT_MATCH;
            exp += manual.Value * used.num;
        }

        // The loop checks each entry against the whole stack, so a stack may be named only once:
        // two entries of 3 from a stack of 5 would both pass, though together they need 6.
        if (request.UseItems.Length == 0 || request.UseItems.DistinctBy(used => used.cid.ID).Count() != request.UseItems.Length)
            return RESULT.ERROR_INVALID_PARAM;
        foreach (RewardItem used in request.UseItems)
            items.TakeFromStack(player, player.Find<ItemEntity>(used.cid.ID)!, used.num);
        deeds.Add(player, MissisonConditionType.MwingmenTraining, 1);
        // The cap keeps the cast within int: a sum of 3,000,000,000 counts as 2,147,483,647.
        if (levels.AddPilotExp(pilot, (int)Math.Min(exp, int.MaxValue)))
            deeds.Add(player, UnlockType.CatOneofCase.MaxOutWingmen, 1);
        ack = ack with { WingmanID = pilot.SerialNumber };
        return RESULT.SUCCEED;
    }
}
