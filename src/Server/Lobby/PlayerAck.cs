using System.Reflection;
using Zentor.Networking;

namespace Zentor.Server.Lobby;

/// <summary>The parts that all answers have in common, without naming each type of answer.</summary>
internal static class PlayerAck<TAck>
{
    private static readonly PropertyInfo _result = typeof(TAck).GetProperty("responseResult")!;
    private static readonly PropertyInfo? _sync = typeof(TAck).GetProperty("CoSync");

    /// <summary>All texts and arrays empty.</summary>
    public static readonly TAck Empty = WireCodec<TAck>.Empty(default);

    /// <summary>Whether the answer can tell of changed objects.</summary>
    public static bool HasSync => _sync is not null;

    public static RESULT CodeOf(TAck ack) => ((NetResult)_result.GetValue(ack)!).ResponseCode;

    public static TAck Fill(TAck ack, NetResult result, MultiCoreObjectSync sync)
    {
        object boxed = ack!;
        _result.SetValue(boxed, result);
        _sync?.SetValue(boxed, sync);
        return (TAck)boxed;
    }
}
