using System.Collections.Concurrent;
using Zentor.Core;

namespace Zentor.Networking;

/// <summary>
/// Turns calls into frames of one channel and gives the answers to the waiting calls. The types of request and answer tell the
/// event ids of their frames.
/// </summary>
public abstract class ClientBase : IEventReceiver, IDisposable
{
    public delegate void ParseErrorHandler(int eventID, Exception error);

    /// <summary>By event id. Each is made with the first call, or answer, of its type.</summary>
    private readonly ConcurrentDictionary<int, AnswerLine> _lines = new();
    private bool _hasMissed;

    protected ClientBase(Channel channel)
    {
        Caller = channel;
        channel.Bind(this);
    }

    /// <summary>Raised when an answer can't be read. The call that waited for it fails with the same error.</summary>
    public event ParseErrorHandler? ParseError;

    public Channel Caller { get; }

    /// <summary>How many answers have come, up to the first that couldn't be read. Their order is the server's.</summary>
    public int AnswersHeard { get; private set; }

    /// <summary>Cancels all waiting calls. The channel stays open.</summary>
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
            if (!_hasMissed)
                AnswersHeard++;
        }
        catch (Exception error)
        {
            _hasMissed = true;
            Log.Error(error, $"Frame {data.ID} can't be read");
            ParseError?.Invoke(data.ID, error);
        }
    }

    void IEventReceiver.OnSignal(ClientSignal sig)
    {
        if (sig == ClientSignal.Disconnected)
            Cancel();
    }

    protected virtual void Cancel()
    {
        foreach (AnswerLine line in _lines.Values)
            line.Cancel();
    }

    /// <summary>Gives an answer to the call that waits for it. Other frames are logged and ignored.</summary>
    protected virtual void ParseEvent(int eventId, WireReader reader)
    {
        if (_lines.TryGetValue(eventId, out AnswerLine? line) || (line = MakeLine(eventId)) != null)
            line.Deliver(reader);
        else
            Log.Error($"{GetType().Name} has no call whose answer is frame {eventId}");
    }

    protected Task<TAck> Call<TRequest, TAck>(TRequest value) where TAck : struct
    {
        Caller.Send(RequestID<TRequest>.Value, WireCodec<TRequest>.Marshaller.AsStream(value));
        return AnswersOf<TAck>().ReadAsync();
    }

    /// <summary>The queue of answers of one type and of the calls that wait for them.</summary>
    protected TaskCompletionStream<TAck> AnswersOf<TAck>() where TAck : struct =>
        ((AnswerLine<TAck>)_lines.GetOrAdd(AnswerLine<TAck>.EventID, static _ => new AnswerLine<TAck>())).Stream;

    /// <summary>
    /// The queue for an answer that comes before its first call; the answer waits there. Null when this client has no such call.
    /// </summary>
    private AnswerLine? MakeLine(int eventId) =>
        ServiceCall.All.FirstOrDefault(call => call.AckID == eventId && call.Client.IsInstanceOfType(this)) is { } call
            ? _lines.GetOrAdd(eventId, _ => (AnswerLine)Activator.CreateInstance(typeof(AnswerLine<>).MakeGenericType(call.Ack))!)
            : null;

    private static class RequestID<TRequest>
    {
        public static readonly int Value = EventIdentifierAttribute.Of(typeof(TRequest));
    }
}
