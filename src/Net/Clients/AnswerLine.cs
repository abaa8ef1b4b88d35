namespace Zentor.Networking;

/// <summary>The answers of one type on their way to the calls that wait for them.</summary>
internal abstract class AnswerLine
{
    /// <summary>Reads an answer and gives it to the oldest waiting call.</summary>
    public abstract void Deliver(WireReader reader);

    public abstract void Cancel();
}

internal sealed class AnswerLine<TAck> : AnswerLine where TAck : struct
{
    public static readonly int EventID = EventIdentifierAttribute.Of(typeof(TAck));

    public TaskCompletionStream<TAck> Stream { get; } = new();

    public override void Deliver(WireReader reader)
    {
        TAck ack;
        try
        {
            WireCodec<TAck>.Read(reader, out ack);
        }
        catch (Exception error)
        {
            Stream.TrySetException(error); // or the call would wait for an answer that has already come
            throw;
        }

        Stream.WriteResult(ack);
    }

    public override void Cancel() => Stream.TrySetCancel();
}
