/*
 * Turns wire types into bytes and back with delegates compiled from expression trees, so that
 * reflection is needed only while a plan is built. Callers that know the type use the static
 * members of WireCodec<T>; those that hold only a Type get a codec from Of and pass boxed values.
 * ReadOf and WriteOf walk a record's fields in the same order and put nested records into the same
 * plan, while arrays go through the codec of their element type. LeastSizeOf has to agree with
 * both, since Empty and the check of array counts rest on it.
 */
using System.Buffers;
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zentor.Networking;

/// <summary>
/// Writes and reads any wire type. A message or record is its fields one after the other, in the order of its
/// constructor's parameters: no tags, lengths or optional parts. Enumerations travel as int32, arrays as an int32 count
/// and the elements.
/// </summary>
public abstract class WireCodec
{
    /// <summary>
    /// Two threads may both create a codec for a new type, but only one is kept. That does no harm,
    /// as codecs have no instance state.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, WireCodec> _codecs = new();

    /// <summary>Bytes of the empty value, with all texts and arrays empty. It consists of zeros.</summary>
    public abstract int LeastSize { get; }

    public abstract object ReadValue(WireReader reader);

    public abstract void WriteValue(WireWriter writer, object value);

    public static WireCodec Of(Type type) => _codecs.GetOrAdd(type, static type =>
        (WireCodec)Activator.CreateInstance(typeof(WireCodec<>).MakeGenericType(type))!);

    /// <summary>
    /// Sums what the empty value takes: a record of an int, a string and an array has 4 + 2 + 4 =
    /// 10 bytes. An array counts only its own length, so a record may hold an array of its own type
    /// without endless recursion. For bool, Marshal.SizeOf would give 4, but the wire has 1 byte.
    /// </summary>
    internal static int LeastSizeOf(Type type) =>
        type.IsEnum ? sizeof(int)
        : type == typeof(string) ? sizeof(ushort)
        : type.IsArray ? sizeof(int)
        : type == typeof(CoreID) ? sizeof(ushort) + sizeof(long)
        : type == typeof(MultiCoreObjectSync) ? sizeof(int) + sizeof(int)
        : type.IsPrimitive ? Marshal.SizeOf(type == typeof(bool) ? typeof(byte) : type)
        : FieldsOf(type).Sum(field => LeastSizeOf(field.PropertyType));

    /// <summary>A record's fields in wire order.</summary>
    internal static PropertyInfo[] FieldsOf(Type record) =>
        [.. ConstructorOf(record)?.GetParameters().Select(parameter => record.GetProperty(parameter.Name!)!) ?? []];

    /// <summary>
    /// The longest public constructor defines the wire format, so adding or reordering its
    /// parameters changes the bytes. Each parameter needs a public property of exactly the same
    /// name. A struct without a declared constructor gives null here and so has no fields.
    /// </summary>
    internal static ConstructorInfo? ConstructorOf(Type record) =>
        record.GetConstructors().MaxBy(constructor => constructor.GetParameters().Length);
}

/// <summary>
/// The codec of one type. Its two plans are compiled when the type is first written or read.
/// </summary>
public sealed class WireCodec<T> : WireCodec
{
    private static readonly int _leastSize = LeastSizeOf(typeof(T));

    // Their bytes in memory are their bytes on the wire.
    private static readonly bool _isPlain = typeof(T) == typeof(byte) || typeof(T) == typeof(int) || typeof(T) == typeof(long);

    /// <summary>
    /// Lets Empty build its writer and reader without touching the shared
    /// CoreObjectManager.Instance.
    /// </summary>
    private static readonly CoreObjectManager _schemaless = new();

    public static Marshaller<T> Marshaller => new(Write, Read);

    public override int LeastSize => _leastSize;

    public override object ReadValue(WireReader reader) => Plan.Read(reader)!;

    public override void WriteValue(WireWriter writer, object value) => Plan.Write(writer, (T)value);

    public static void Read(WireReader reader, out T value) => value = Plan.Read(reader);

    public static void Write(WireWriter writer, T value) => Plan.Write(writer, value);

    /// <summary>An answer with this result and empty content: numbers 0, texts and arrays empty.</summary>
    public static T Empty(NetResult result)
    {
        // Read it from zeros, since the empty content consists of them.
        var bytes = new ArrayBufferWriter<byte>();
        var writer = new WireWriter(_schemaless);
        writer.Open(bytes);
        if (typeof(T).IsAssignableTo(typeof(IZentorNetworkResult)))
            WireCodec<NetResult>.Write(writer, result);
        // Enough zeros for the whole value, even if a result was written before. The result has to
        // be the first field of T to be read back from there; zeros beyond the last field stay
        // unread.
        writer.Write(new byte[_leastSize]);
        // Only now does the output count the bytes, so WrittenSpan would be empty before this.
        writer.Close();
        return Plan.Read(new WireReader(_schemaless, bytes.WrittenSpan.ToArray()));
    }

    public static T[] ReadArray(WireReader reader)
    {
        // Checked before the array is allocated: 1000 longs need 8000 bytes, and with 100 left
        // this throws.
        int count = reader.ReadCount(_leastSize);
        if (count == 0)
            return [];

        var values = new T[count];
        if (_isPlain)
        {
            // The product can't overflow, because ReadCount has compared the same number with the
            // bytes left.
            ReadOnlySpan<byte> bytes = reader.ReadSpan(count * Unsafe.SizeOf<T>());
            bytes.CopyTo(MemoryMarshal.CreateSpan(ref Unsafe.As<T, byte>(ref values[0]), bytes.Length));
            return values;
        }

        Func<WireReader, T> read = Plan.Read;
        for (int i = 0; i < values.Length; i++)
            values[i] = read(reader);
        return values;
    }

    public static void WriteArray(WireWriter writer, T[] values)
    {
        // A null array throws, unlike a null text, which WriteString sends as empty.
        ArgumentNullException.ThrowIfNull(values);
        writer.Write(values.Length);
        if (values.Length == 0)
            return;

        if (_isPlain)
        {
            // Copies all elements at once: three ints become 12 bytes after the 4 of the count.
            // The empty array has returned already, so values[0] exists.
            writer.Write(MemoryMarshal.CreateReadOnlySpan(ref Unsafe.As<T, byte>(ref values[0]), values.Length * Unsafe.SizeOf<T>()));
            return;
        }

        Action<WireWriter, T> write = Plan.Write;
        foreach (T value in values)
            write(writer, value);
    }

    /// <summary>
    /// A class of its own, so that asking for LeastSize compiles nothing. The first use of either
    /// delegate builds both.
    /// </summary>
    private static class Plan
    {
        public static readonly Func<WireReader, T> Read = CompileRead();
        public static readonly Action<WireWriter, T> Write = CompileWrite();

        private static Func<WireReader, T> CompileRead()
        {
            ParameterExpression reader = Expression.Parameter(typeof(WireReader));
            return Expression.Lambda<Func<WireReader, T>>(ReadOf(typeof(T), reader), reader).Compile();
        }

        private static Action<WireWriter, T> CompileWrite()
        {
            ParameterExpression writer = Expression.Parameter(typeof(WireWriter));
            ParameterExpression value = Expression.Parameter(typeof(T));
            return Expression.Lambda<Action<WireWriter, T>>(WriteOf(typeof(T), value, writer), writer, value).Compile();
        }

        /// <summary>
        /// Builds the expression that reads one value. Its cases must match those of WriteOf and
        /// LeastSizeOf, and special types must come before the record case, which takes whatever is
        /// left.
        /// </summary>
        private static Expression ReadOf(Type type, Expression reader)
        {
            if (type.IsEnum)
                return Expression.Convert(Expression.Call(reader, nameof(WireReader.ReadInt32), null), type);
            // An int calls ReadInt32, for example. A primitive for which WireReader has no such
            // method, like float, fails when the plan is built.
            if (type.IsPrimitive)
                return Expression.Call(reader, "Read" + type.Name, null);
            if (type == typeof(string))
                return Expression.Call(typeof(SerializeExtensions), nameof(SerializeExtensions.ReadString), null, reader);
            if (type == typeof(CoreID) || type == typeof(MultiCoreObjectSync))
                return Expression.Call(typeof(ZentorNetworkExtensions), "Read" + type.Name, null, reader);
            // A call instead of inlined code, so that types which contain arrays of themselves end
            // here.
            if (type.IsArray)
                return Expression.Call(typeof(WireCodec<>).MakeGenericType(type.GetElementType()!), nameof(ReadArray), null, reader);

            // Constructor arguments are evaluated from left to right, which keeps the wire order.
            // A type without fields reads no bytes and gives its default, null for a class.
            PropertyInfo[] fields = FieldsOf(type);
            return fields.Length == 0
                ? Expression.Default(type)
                : Expression.New(ConstructorOf(type)!, fields.Select(field => ReadOf(field.PropertyType, reader)));
        }

        private static Expression WriteOf(Type type, Expression value, Expression writer)
        {
            if (type.IsEnum)
                return Expression.Call(writer, nameof(WireWriter.Write), null, Expression.Convert(value, typeof(int)));
            // The overload of Write follows from the static type of the value, which decides how
            // many bytes go out.
            if (type.IsPrimitive)
                return Expression.Call(writer, nameof(WireWriter.Write), null, value);
            if (type == typeof(string))
                return Expression.Call(typeof(SerializeExtensions), nameof(SerializeExtensions.WriteString), null, writer, value);
            if (type == typeof(CoreID) || type == typeof(MultiCoreObjectSync))
                return Expression.Call(typeof(ZentorNetworkExtensions), nameof(ZentorNetworkExtensions.Serialize), null, writer, value);
            if (type.IsArray)
                return Expression.Call(typeof(WireCodec<>).MakeGenericType(type.GetElementType()!),
                    nameof(WriteArray), null, writer, value);

            // Held in a variable, or each of its fields would copy the whole record again.
            ParameterExpression record = Expression.Variable(type);
            IEnumerable<Expression> writes = FieldsOf(type)
                .Select(field => WriteOf(field.PropertyType, Expression.Property(record, field), writer));
            // The assignment has to come first, as the writes read their fields from the variable.
            // A null record fails at its first field.
            return Expression.Block([record], [Expression.Assign(record, value), .. writes, Expression.Empty()]);
        }
    }
}
