using Zentor.Design;

namespace Zentor;

/// <summary>Holds the design data. Its rows are shared by all readers: clone a row before you change it.</summary>
public static class ZentorDocument
{
    /// <summary>The current document, null until the first one is loaded. Read and replaced on the main thread only.</summary>
    public static AllDataSheet? Instance { get; set; }

    /// <summary>
    /// Reads a document on a worker thread and makes it the current one where the caller awaits.
    /// Damaged bytes throw <see cref="Google.Protobuf.InvalidProtocolBufferException"/> and leave the document before in place.
    /// </summary>
    public static async Task LoadAsync(byte[] bytes) => Instance = await Task.Run(() => AllDataSheet.Parser.ParseFrom(bytes));
}
