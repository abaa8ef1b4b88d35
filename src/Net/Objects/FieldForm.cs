using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Zentor.Networking;

/// <summary>
/// A field's name as its bytes on the wire, padded to a register's width, so that it is compared or copied at once. Fast, because
/// player state is mostly short names and numbers.
/// </summary>
internal readonly struct FieldForm
{
    /// <summary>The most that reading or writing one field touches.</summary>
    public const int Room = 32 + sizeof(long);

    private const byte NoTag = byte.MaxValue;

    private readonly Vector256<byte> _name;
    private readonly uint _nameBits; // a bit for each byte of the name
    private readonly int _nameLength; // with the count before it
    private readonly int _spareBits; // 64 less those of the number

    public FieldForm(CoreSchemaElement element)
    {
        Tag = NoTag;
        if (element.WireName.Length >= Vector256<byte>.Count
            || element.Type is not (CoreValue.Type.Int or CoreValue.Type.Int64 or CoreValue.Type.Real))
        {
            return;
        }

        Span<byte> padded = stackalloc byte[Vector256<byte>.Count];
        padded.Clear();
        element.WireName.CopyTo(padded);
        _name = Vector256.Create<byte>(padded);
        _nameLength = element.WireName.Length;
        _nameBits = (1u << _nameLength) - 1;
        int numberSize = element.Type == CoreValue.Type.Int ? sizeof(int) : sizeof(long);
        Size = _nameLength + numberSize;
        Tag = TagOf(element.Type);
        _spareBits = 8 * (sizeof(long) - numberSize);
    }

    /// <summary>Bytes of name and number together.</summary>
    public readonly int Size;

    /// <summary>Marks a value that can take the short way: one of the field's own type.</summary>
    public readonly byte Tag;

    /// <summary>False for texts, lists, flags and long names, which are read and written the slower way.</summary>
    public bool IsShortNumber => Tag != NoTag;

    /// <summary>Never 0, which marks a field that isn't held.</summary>
    public static byte TagOf(CoreValue.Type type) => (byte)((int)type + 1);

    /// <summary>Whether the field's name comes next. There must be <see cref="Room"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool Matches(ref readonly byte next) =>
        (Vector256.Equals(Unsafe.ReadUnaligned<Vector256<byte>>(in next), _name).ExtractMostSignificantBits() & _nameBits) == _nameBits;

    /// <summary>
    /// Writes name and number. It may write bytes beyond them, which the next
    /// field overwrites; so there must be <see cref="Room"/>.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Write(ref byte target, long bits)
    {
        Unsafe.WriteUnaligned(ref target, _name);
        Unsafe.WriteUnaligned(ref Unsafe.Add(ref target, _nameLength), bits);
    }

    /// <summary>The number after the name, as a <see cref="CoreValue"/> holds it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public long Read(ref readonly byte next)
    {
        long bits = Unsafe.ReadUnaligned<long>(in Unsafe.Add(ref Unsafe.AsRef(in next), _nameLength));
        return bits << _spareBits >> _spareBits; // drops what follows the number and keeps its sign
    }
}
