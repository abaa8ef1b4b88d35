namespace Zentor.Networking;

/// <summary>What is bound to a channel.</summary>
public interface IEventReceiver
{
    void OnRawEventReceived(RawEventData data);

    void OnSignal(ClientSignal sig);
}
