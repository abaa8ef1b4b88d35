using System.Net;

namespace Zentor.Server.Tests;

/// <summary>Addresses of this machine that nobody else uses: a port there stays free once its servers have gone.</summary>
internal static class OwnAddress
{
    public static IPAddress Next() => new([127, .. Enumerable.Range(0, 3).Select(_ => (byte)Random.Shared.Next(1, 255))]);
}
