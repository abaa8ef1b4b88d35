using System.Globalization;
using System.Runtime.CompilerServices;

namespace Zentor.Networking;

/// <summary>
/// The value of one field with its type. Numbers are stored without boxing. It can be read as any number type: the server may
/// send an int64 that a view reads as int32.
/// </summary>
public readonly struct CoreValue
{
    public enum Type
    {
        Null = 0,
        Int = 1,
        UInt = 2,
        Real = 3,
        String = 4,
        Boolean = 5,
        CoreIDs = 8,
        Int64 = 9,
    }

    private readonly object? _object;
    private readonly long _bits;
    private readonly Type _type;

    internal CoreValue(Type type, long bits, object? held = null)
    {
        _type = type;
        _bits = bits;
        _object = held;
    }

    /// <summary>The value of a missing field.</summary>
    public static CoreValue Null => default;

    public Type type => _type;

    public bool isNull => _type == Type.Null || (_type is Type.String or Type.CoreIDs && _object is null);

    /// <summary>A number or flag.</summary>
    internal long Bits => _bits;

    /// <summary>A text or list.</summary>
    internal object? Held => _object;

    public static implicit operator CoreValue(int value) => new(Type.Int, value);

    public static implicit operator CoreValue(uint value) => new(Type.UInt, value);

    public static implicit operator CoreValue(double value) => new(Type.Real, BitConverter.DoubleToInt64Bits(value));

    public static implicit operator CoreValue(string? value) => new(Type.String, 0, value);

    public static implicit operator CoreValue(bool value) => new(Type.Boolean, value ? 1 : 0);

    public static implicit operator CoreValue(long value) => new(Type.Int64, value);

    public static implicit operator CoreValue(CoreID[]? value) => new(Type.CoreIDs, 0, value);

    public static CoreValue From(IReadOnlyList<CoreID>? value) => new(Type.CoreIDs, 0, value);

    /// <summary>The default value of a type.</summary>
    public static CoreValue DefaultOf(Type type) => type switch
    {
        Type.String => new CoreValue(type, 0, ""),
        Type.CoreIDs => new CoreValue(type, 0, Array.Empty<CoreID>()),
        _ => new CoreValue(type, 0),
    };

    public int ToInt32() => _type switch
    {
        Type.Int => (int)_bits,
        Type.Real => Convert.ToInt32(Real), // halves go to the even neighbour; a cast would cut
        Type.String when _object is string text => int.Parse(text, CultureInfo.InvariantCulture),
        _ => checked((int)Whole),
    };

    public uint ToUInt32() => _type switch
    {
        Type.Real => Convert.ToUInt32(Real),
        Type.String when _object is string text => uint.Parse(text, CultureInfo.InvariantCulture),
        _ => checked((uint)Whole),
    };

    public long ToInt64() => _type switch
    {
        Type.Real => Convert.ToInt64(Real),
        Type.String when _object is string text => long.Parse(text, CultureInfo.InvariantCulture),
        _ => Whole,
    };

    public double ToReal() => _type switch
    {
        Type.Real => Real,
        Type.String when _object is string text => double.Parse(text, CultureInfo.InvariantCulture),
        _ => Whole,
    };

    public bool ToBoolean() => _type switch
    {
        Type.Real => Real != 0,
        Type.String when _object is string text => bool.Parse(text),
        _ => Whole != 0,
    };

    public override string ToString() => _type switch
    {
        Type.String => (string?)_object ?? "",
        Type.Boolean => _bits != 0 ? bool.TrueString : bool.FalseString,
        Type.Real => Real.ToString(CultureInfo.InvariantCulture),
        Type.Int or Type.UInt or Type.Int64 => _bits.ToString(CultureInfo.InvariantCulture),
        _ => "",
    };

    /// <summary>Null for other types. Read-only: the default object and its copies share the list.</summary>
    public IReadOnlyList<CoreID>? ToCoreIDs() => _type == Type.CoreIDs ? (IReadOnlyList<CoreID>?)_object : null;

    /// <summary>The same value as another type, for a peer that expects the type of the field's schema.</summary>
    public CoreValue As(Type type) => type == _type && !isNull ? this : type switch
    {
        Type.Int => ToInt32(),
        Type.UInt => ToUInt32(),
        Type.Real => ToReal(),
        Type.String => ToString(),
        Type.Boolean => ToBoolean(),
        Type.Int64 => ToInt64(),
        Type.CoreIDs => From(ToCoreIDs() ?? []),
        _ => Null,
    };

    /// <summary>With its tag before it.</summary>
    public static CoreValue read(WireReader reader) => readWithType(reader, (Type)reader.ReadInt32());

    /// <summary>A tag that names no type has no bytes.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static CoreValue readWithType(WireReader reader, Type type)
    {
        switch (type)
        {
            case Type.Int: return reader.ReadInt32();
            case Type.UInt: return reader.ReadUInt32();
            case Type.Real: return reader.ReadDouble();
            case Type.String: return reader.ReadString();
            case Type.Boolean: return reader.ReadBoolean();
            case Type.CoreIDs: return readCoreIDs(reader, null);
            case Type.Int64: return reader.ReadInt64();
            default: return Null;
        }
    }

    /// <param name="reader">Stands at the list's count.</param>
    /// <param name="category">The category of references that are sent as a number only.</param>
    public static CoreID[] readCoreIDs(WireReader reader, string? category)
    {
        int count = reader.ReadCount(CoreID.LeastSize);
        if (count == 0)
            return [];

        var ids = new CoreID[count];
        for (int i = 0; i < ids.Length; i++)
        {
            CoreID id = CoreID.read(reader);
            ids[i] = id.Category.Length == 0 && category != null ? new CoreID(category, id.ID) : id;
        }

        return ids;
    }

    public void write(WireWriter writer)
    {
        writer.Write((int)_type);
        writeWithoutType(writer);
    }

    public void writeWithoutType(WireWriter writer)
    {
        switch (_type)
        {
            case Type.Int: writer.Write((int)_bits); break;
            case Type.UInt: writer.Write((uint)_bits); break;
            case Type.Real or Type.Int64: writer.Write(_bits); break;
            case Type.Boolean: writer.Write(_bits != 0); break;
            case Type.String: writer.WriteString((string?)_object ?? throw NothingHeld()); break;
            case Type.CoreIDs: writeCoreIDs(writer, ToCoreIDs() ?? throw NothingHeld(), null); break;
        }
    }

    /// <param name="writer">The writer for the list.</param>
    /// <param name="ids">The list.</param>
    /// <param name="category">The category that goes without saying, if any.</param>
    public static void writeCoreIDs(WireWriter writer, IReadOnlyList<CoreID> ids, string? category)
    {
        writer.Write(ids.Count);
        for (int i = 0; i < ids.Count; i++)
        {
            CoreID id = ids[i];
            (id.Category == category ? new CoreID("", id.ID) : id).write(writer);
        }
    }

    private double Real => BitConverter.Int64BitsToDouble(_bits);

    /// <summary>The bits of a whole number or flag; 0 for other types.</summary>
    private long Whole => _type is Type.Int or Type.UInt or Type.Int64 or Type.Boolean ? _bits : 0;

    private InvalidOperationException NothingHeld() => new($"a {_type} value that holds nothing can't be written");
}
