using System.Security.Cryptography;
using Zentor.Design;

namespace Zentor;

/// <summary>Holds the design data. Its rows are shared by all readers: clone a row before you change it.</summary>
public static class ZentorDocument
{
    private static readonly Lock _lock = new();
    private static readonly WeakReference<AllDataSheet> _last = new(null!);
    private static byte[] _lastHash = [];
    private static int? _dayBegins;

    /// <summary>The current document, null until the first one is loaded. Read and replaced on the main thread only.</summary>
    public static AllDataSheet? Instance { get; set; }

    /// <summary>
    /// Reads a document. Equal bytes give the same object while it is in use, so that client and servers in one program share it.
    /// Damaged bytes throw <see cref="Google.Protobuf.InvalidProtocolBufferException"/>.
    /// </summary>
    public static AllDataSheet Read(byte[] bytes)
    {
        byte[] hash = SHA256.HashData(bytes);
        lock (_lock) // a second caller waits and then gets the first one's document
        {
            if (_last.TryGetTarget(out AllDataSheet? last) && hash.AsSpan().SequenceEqual(_lastHash))
                return last;
            AllDataSheet document = AllDataSheet.Parser.ParseFrom(bytes);
            _last.SetTarget(document);
            _lastHash = hash;
            SetDay(document);
            return document;
        }
    }

    /// <summary>
    /// From now on every document that is read has days which begin at this hour in UTC; null leaves them as they are written.
    /// </summary>
    public static void BeginDaysAt(int? hour)
    {
        lock (_lock)
        {
            _dayBegins = hour;
            if (_last.TryGetTarget(out AllDataSheet? last))
                SetDay(last);
        }
    }

    /// <summary>
    /// Reads a document on a worker thread and makes it the current one where the caller awaits.
    /// Damaged bytes throw <see cref="Google.Protobuf.InvalidProtocolBufferException"/> and leave the document before in place.
    /// </summary>
    public static async Task LoadAsync(byte[] bytes) => Instance = await Task.Run(() => Read(bytes));

    private static void SetDay(AllDataSheet document)
    {
        if (_dayBegins is { } hour && document.GameConfigs != null)
            document.GameConfigs.TimeZone = hour;
    }
}
