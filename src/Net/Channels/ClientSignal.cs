/*
 * Tells a channel's receivers when a connection starts and ends.
 */
namespace Zentor.Networking;

public enum ClientSignal
{
    Connected = 0,
    Disconnected = 1,
}
