using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tutorial;

/// <summary>Runs its content only if a parcel of this kind can be drawn for free, which the servers have to be asked.</summary>
public sealed class GuideStatementIfParcelIsFree : GuideStatement
{
    [FromTemplate] private readonly long ID = 0;
    [FromTemplate] private readonly GuideStatement? TrueState = null;

    public override async Task Execute(GuideMachine runner)
    {
        if (await IsFree() && TrueState?.GetExecution(runner) is { } sequence)
            await sequence;
    }

    private async Task<bool> IsFree()
    {
        NetGachaInfoAck ack = await ZClient.Instance!.GachaInfo([ID], forceRefresh: true);
        ID2ID own = Array.Find(ack.Gacha2EntityList ?? [], one => one.ID1 == ID);
        GachaEntity? opened = GachaEntity.Resolve(own.ID2);
        return new FreeParcels(ZentorDocument.Instance!.Gacha.GetValueOrDefault(ID)?.FreeCycle,
            opened?.FreeCount ?? 0, opened?.FreeCD ?? 0).IsNow;
    }
}
