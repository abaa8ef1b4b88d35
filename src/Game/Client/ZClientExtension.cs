using Zentor.Networking;

namespace Zentor.Game.Client;

public static class ZClientExtension
{
    /// <summary>True when the request has succeeded. Check this before using an answer.</summary>
    public static bool Succeed(this IZentorNetworkResult? result) => result?.Result.ResponseCode == RESULT.SUCCEED;

    /// <summary>True when more parts of the same answer follow.</summary>
    public static bool WaitForMore(this IZentorNetworkResult? result) => result?.Result.ResponseCode == RESULT.ERROR_WAIT_FOR_MORE;
}
