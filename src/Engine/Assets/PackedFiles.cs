using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Zentor.Engine;

/// <summary>
/// Reads the files in a zip made by <see cref="BundleWriter"/>, from many
/// threads at once. Of uncompressed files it also reads parts.
/// </summary>
internal sealed class PackedFiles : IDisposable
{
    private const int EndSize = 22, PlaceSize = 46, HeadSize = 30;
    private const uint EndMark = 0x06054B50, PlaceMark = 0x02014B50, HeadMark = 0x04034B50;

    private readonly SafeFileHandle _file;
    private readonly Dictionary<string, Place> _places = [];

    /// <exception cref="IOException">The file can't be read.</exception>
    /// <exception cref="InvalidDataException">The file is no such zip.</exception>
    public PackedFiles(string path)
    {
        _file = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        try
        {
            FindPlaces();
        }
        catch
        {
            _file.Dispose();
            throw;
        }
    }

    private readonly record struct Place(long Head, int Packed, int Size, bool IsCompressed);

    /// <summary>Null for a file that isn't there.</summary>
    public int? SizeOf(string name) => _places.TryGetValue(name, out Place place) ? place.Size : null;

    public byte[] Read(string name)
    {
        byte[] bytes = GC.AllocateUninitializedArray<byte>(Find(name).Size);
        Read(name, [], bytes);
        return bytes;
    }

    /// <summary>Fills both spans one after the other; together they must be as long as the file.</summary>
    public void Read(string name, Span<byte> head, Span<byte> bytes)
    {
        Place place = Find(name);
        long start = StartOf(place);
        if (place.Size != head.Length + bytes.Length)
            throw new InvalidDataException($"it has {place.Size} bytes");
        if (!place.IsCompressed)
        {
            ReadAt(start, head);
            ReadAt(start + head.Length, bytes);
            return;
        }

        using var packed = new PixelBlock(place.Packed); // a pool would keep some of them for each thread
        ReadAt(start, packed.Bytes);
        using var stream = new DeflateStream(packed.Open(), CompressionMode.Decompress);
        stream.ReadExactly(head);
        stream.ReadExactly(bytes);
    }

    /// <summary>A function that reads from a given byte on. Null when the file is compressed.</summary>
    public PartReader? Parts(string name)
    {
        Place place = Find(name);
        if (place.IsCompressed)
            return null;
        long start = StartOf(place);
        return (from, bytes) => ReadAt(start + from, bytes);
    }

    public void Dispose() => _file.Dispose();

    private Place Find(string name) =>
        _places.TryGetValue(name, out Place place) ? place : throw new InvalidDataException("the bundle has no such file");

    private void FindPlaces()
    {
        long length = RandomAccess.GetLength(_file);
        Span<byte> end = stackalloc byte[EndSize];
        ReadAt(Math.Max(0, length - EndSize), end);
        int count = BinaryPrimitives.ReadUInt16LittleEndian(end[10..]);
        uint size = UInt32(end[12..]), start = UInt32(end[16..]);
        if (UInt32(end) != EndMark || (long)start + size > length - EndSize)
            throw new InvalidDataException("it doesn't end like a bundle");
        byte[] places = new byte[size];
        ReadAt(start, places);
        for (int i = 0, at = 0; i < count; i++)
        {
            ReadOnlySpan<byte> place = places.AsSpan(Math.Min(at, places.Length));
            if (place.Length < PlaceSize || UInt32(place) != PlaceMark)
                throw new InvalidDataException("its list of files is damaged");
            int method = BinaryPrimitives.ReadUInt16LittleEndian(place[10..]), name = BinaryPrimitives.ReadUInt16LittleEndian(place[28..]);
            uint packed = UInt32(place[20..]), whole = UInt32(place[24..]), head = UInt32(place[42..]);
            if (place.Length < PlaceSize + name || method is not (0 or 8) || packed > length
                || whole > BundleIndex.LargestAsset || method == 0 && packed != whole)
            {
                throw new InvalidDataException("its list of files is damaged");
            }

            _places[Encoding.UTF8.GetString(place.Slice(PlaceSize, name))] = new Place(head, (int)packed, (int)whole, method != 0);
            at += PlaceSize + name + BinaryPrimitives.ReadUInt16LittleEndian(place[30..])
                + BinaryPrimitives.ReadUInt16LittleEndian(place[32..]);
        }
    }

    /// <summary>Where a file's bytes begin: behind a header that repeats its name.</summary>
    private long StartOf(Place place)
    {
        Span<byte> head = stackalloc byte[HeadSize];
        ReadAt(place.Head, head);
        return UInt32(head) == HeadMark
            ? place.Head + HeadSize + BinaryPrimitives.ReadUInt16LittleEndian(head[26..])
                + BinaryPrimitives.ReadUInt16LittleEndian(head[28..])
            : throw new InvalidDataException("a file's head is damaged");
    }

    private static uint UInt32(ReadOnlySpan<byte> bytes) => BinaryPrimitives.ReadUInt32LittleEndian(bytes);

    private void ReadAt(long from, Span<byte> bytes)
    {
        while (bytes.Length > 0)
        {
            int read = RandomAccess.Read(_file, bytes, from);
            if (read == 0)
                throw new InvalidDataException("it ends too early");
            from += read;
            bytes = bytes[read..];
        }
    }
}

/// <summary>Fills the span with a file's bytes from a given one on.</summary>
internal delegate void PartReader(int from, Span<byte> bytes);
