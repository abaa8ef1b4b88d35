using System.Net;

namespace Zentor.Server.Tests;

/// <summary>Loopback addresses that no other test uses, so that a port stays free after its servers have ended.</summary>
internal static class OwnAddress
{
    public static IPAddress Next() => new([127, .. Enumerable.Range(0, 3).Select(_ => (byte)Random.Shared.Next(1, 255))]);
}
