using Zentor.Core;

namespace Zentor.Networking;

/// <summary>Turns calls into frames of one channel and hands the answers to the calls that wait.</summary>
public abstract class ClientBase : IEventReceiver, IDisposable
{
    public delegate void ParseErrorHandler(int eventID, Exception error);

    protected ClientBase(Channel channel)
    {
        Caller = channel;
        channel.Bind(this);
    }

    /// <summary>An answer couldn't be read. The call that waited for it has failed with the same error.</summary>
    public event ParseErrorHandler? ParseError;

    public Channel Caller { get; }

    /// <summary>Cancels all waiting calls. The channel belongs to somebody else.</summary>
    public virtual void Dispose()
    {
        Cancel();
        Caller.Unbind(this);
    }

    public virtual void OnRawEventReceived(RawEventData data)
    {
        try
        {
            ParseEvent(data.ID, data.Reader);
        }
        catch (Exception error)
        {
            Log.Error(error, $"Frame {data.ID} can't be read");
            ParseError?.Invoke(data.ID, error);
        }
    }

    void IEventReceiver.OnSignal(ClientSignal sig)
    {
        if (sig == ClientSignal.Disconnected)
            Cancel();
    }

    protected abstract void Cancel();

    /// <summary>Ids that the client doesn't know are passed over.</summary>
    protected abstract void ParseEvent(int eventId, WireReader reader);

    protected Task<TAck> Call<TRequest, TAck>(int eventId, Marshaller<TRequest> marshaller, TRequest value, TaskCompletionStream<TAck> answers)
        where TAck : struct
    {
        Caller.Send(eventId, marshaller.AsStream(value));
        return answers.ReadAsync();
    }

    protected static void Deliver<TAck>(Marshaller<TAck> marshaller, WireReader reader, TaskCompletionStream<TAck> answers) where TAck : struct
    {
        TAck ack;
        try
        {
            marshaller.Deserializer(reader, out ack);
        }
        catch (Exception error)
        {
            answers.TrySetException(error); // or the call would wait for an answer that has already come
            throw;
        }

        answers.WriteResult(ack);
    }
}
