/*
 * Sells another try in the stage the player has entered. The count of continues used in this
 * flight picks the price from the stage's list, stones pay it, and the count goes up by one;
 * entering a stage sets it back to 0. The deeds are counted only once the price is paid.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Lets a fleet that was shot down fly on. The stage sets the price of the first, second … time.</summary>
public sealed class StageContinueHandler(AllDataSheet design, Items items, Deeds deeds)
    : IPlayerHandler<NetStageContinue, NetStageContinueAck>
{
    public RESULT Handle(Player player, NetStageContinue request, ref NetStageContinueAck ack)
    {
        if (player.Records[Record.Entered] != request.StageID || design.Stages.GetValueOrDefault(request.StageID) is not { } stage)
            return RESULT.ERROR_PROCEDURE;
        int used = player.Account.StageContinue;
        if (used >= stage.Continue.Count)
            return RESULT.ERROR_OUT_OF_RANGE;
        // With prices 10 and 20, one use so far makes 20 due, and a third try was refused above. A
        // negative entry costs nothing.
        int price = (int)Math.Max(stage.Continue[used], 0);
        if (items.Held(player, ZDefine.ITEM_STONE) < price)
            return RESULT.ERROR_SHORT_OF_RESOURCE;

        items.Take(player, ZDefine.ITEM_STONE, price);
        player.Account.StageContinue = used + 1;
        deeds.Add(player, UnlockType.CatOneofCase.Continue, 1);
        deeds.Add(player, MissisonConditionType.Mcontinue, 1);
        return RESULT.SUCCEED;
    }
}
