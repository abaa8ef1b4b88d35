using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Writes a download into a file, beginning at a given byte. The old rest of the file is cut off only when the first new byte arrives, and
/// never more than the announced size is written.
/// </summary>
internal sealed class DownloadHandlerStream(byte[] buffer, FileStream stream, long start, long size, Action<long> report)
    : DownloadHandler(buffer)
{
    private readonly long _start = start, _size = size;
    private long _written = start;
    private long _end = size;

    /// <summary>Creates a new file in the player's folder. Null when that fails.</summary>
    public static DownloadHandlerStream? CreateFile(byte[] preallocatedBuffer, string filename)
    {
        try
        {
            return new DownloadHandlerStream(preallocatedBuffer, File.Create(Path.Combine(Device.DataFolder, filename)),
                0, long.MaxValue, static _ => { });
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Error($"[DownloadHandlerStream] CreateFile: {error.Message}");
            return null;
        }
    }

    /// <param name="contentLength">Bytes that are still to come.</param>
    public override void ReceiveContentLength(long contentLength) => _end = Math.Min(_size, _start + contentLength);

    public override bool ReceiveData(byte[] data, int dataLength)
    {
        if (_written + dataLength > _size)
            return false; // larger than the manifest has announced
        try
        {
            if (_written == _start)
            {
                stream.SetLength(_start);
                stream.Position = _start;
            }

            stream.Write(data, 0, dataLength);
            _written += dataLength;
            report(_written);
            return true;
        }
        catch (IOException error)
        {
            Log.Error($"[DownloadHandlerStream] ReceiveData: {error.Message}");
            return false;
        }
    }

    public override void CompleteContent() => stream.Dispose();

    public override float GetProgress() => _end > _start ? (float)(_written - _start) / (_end - _start) : 0;
}
