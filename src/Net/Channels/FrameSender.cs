using System.Collections.Concurrent;
using System.Net.Sockets;
using Zentor.Core;

namespace Zentor.Networking;

/// <summary>Writes the frames of one connection in order, one at a time, on a thread of its own.</summary>
internal sealed class FrameSender : IDisposable
{
    private readonly BlockingCollection<RawSendData> _queue = [];
    private readonly byte[] _buffer = new byte[Frame.HeaderSize + Frame.MaxBody];
    private readonly Thread _thread;

    public FrameSender(Socket socket)
    {
        Socket = socket;
        _thread = new Thread(Run) { IsBackground = true, Name = "Frame sender" };
    }

    public Socket Socket { get; }

    public void Start() => _thread.Start();

    public void Send(RawSendData frame)
    {
        try
        {
            _queue.Add(frame);
        }
        catch (InvalidOperationException)
        {
            frame.TakenBack(); // the connection has just ended
        }
    }

    /// <summary>Ends the connection. Frames that haven't gone out yet are taken back.</summary>
    public void Dispose()
    {
        // The socket first: a write to a peer that doesn't read ends only with it.
        _queue.CompleteAdding();
        Socket.Dispose();
        if (_thread.ThreadState.HasFlag(ThreadState.Unstarted))
            TakeBackAll();
        else if (_thread != Thread.CurrentThread)
            _thread.Join();
    }

    private void Run()
    {
        try
        {
            using var stream = new NetworkStream(Socket);
            foreach (RawSendData frame in _queue.GetConsumingEnumerable())
                Write(stream, frame);
        }
        catch (Exception error)
        {
            if (!_queue.IsAddingCompleted)
                Log.Warning($"Connection lost while sending: {error.Message}");
        }
        finally
        {
            // Closing the socket also ends the loop that receives, which tells the event receivers.
            _queue.CompleteAdding();
            Socket.Dispose();
            TakeBackAll();
        }
    }

    private void Write(NetworkStream stream, RawSendData frame)
    {
        if (frame.Token is { IsCancellationRequested: true })
        {
            frame.TakenBack();
            return;
        }

        int length = (int)frame.Strm.Length;
        if (length > Frame.MaxBody)
        {
            frame.Failed(new InvalidDataException(Channel.TooLong));
            return;
        }

        try
        {
            Frame.WriteHeader(_buffer, frame.ID, length);
            frame.Strm.Position = 0;
            frame.Strm.ReadExactly(_buffer, Frame.HeaderSize, length);
            // Asynchronous, as the socket's time limit would end a connection that is merely slow.
            ValueTask write = stream.WriteAsync(_buffer.AsMemory(0, Frame.HeaderSize + length), frame.Token ?? default);
            if (!write.IsCompletedSuccessfully)
                write.AsTask().GetAwaiter().GetResult();
        }
        catch (Exception error)
        {
            frame.Failed(error);
            throw;
        }

        frame.Sent();
    }

    private void TakeBackAll()
    {
        while (_queue.TryTake(out RawSendData frame))
            frame.TakenBack();
    }
}
