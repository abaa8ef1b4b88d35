using Zentor.Networking;

namespace Zentor.Game.Client;

public static class ZClientExtension
{
    /// <summary>The test for every answer, before anything is done with it.</summary>
    public static bool Succeed(this IZentorNetworkResult? result) => result?.Result.ResponseCode == RESULT.SUCCEED;

    /// <summary>Further parts of the same answer follow.</summary>
    public static bool WaitForMore(this IZentorNetworkResult? result) => result?.Result.ResponseCode == RESULT.ERROR_WAIT_FOR_MORE;
}
