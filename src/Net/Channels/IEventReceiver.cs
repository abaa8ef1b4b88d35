namespace Zentor.Networking;

/// <summary>Receives the frames and signals of a channel to which it is bound.</summary>
public interface IEventReceiver
{
    void OnRawEventReceived(RawEventData data);

    void OnSignal(ClientSignal sig);
}
