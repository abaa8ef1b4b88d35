/*
 * Builds 300 random schemas and checks CoreFields against a plain spelling of the same bytes,
 * field by field. Each round makes a schema, sets some of its fields and compares Write with that
 * spelling, then has Read take the fields in shuffled order and writes them again. The seed is
 * fixed, so a round that fails will fail again.
 */
namespace Zentor.Networking.Tests;

public sealed class CoreFieldsTests
{
    private static readonly CoreValue.Type[] _types =
        [CoreValue.Type.Int, CoreValue.Type.Int64, CoreValue.Type.Real, CoreValue.Type.Boolean, CoreValue.Type.String];

    /// <summary>
    /// Short names and numbers are read and written many bytes at a time. The
    /// result must be the same as byte by byte, for any schema.
    /// </summary>
    [Fact]
    public void The_short_way_and_the_long_way_agree()
    {
        var random = new Random(7);
        var store = new CoreObjectManager();
        for (int round = 0; round < 300; round++)
        {
            var schema = new CoreSchema("Thing");
            int count = random.Next(1, 12);
            for (int i = 0; i < count; i++)
            {
                CoreValue.Type type = _types[random.Next(_types.Length)];
                // Names that begin alike, and some as long as the register.
                schema.Set(new CoreSchemaElement
                {
                    Name = new string('N', random.Next(0, 34)) + i, Type = type, DefaultValue = Value(type, random),
                });
            }

            var fields = new CoreFields(schema);
            // Each slot is kept three times in four, so fields are missing and held may even be
            // empty. A Boolean will often equal its default, and must be written all the same.
            CoreSchemaElement[] held = [.. schema.Slots.Where(_ => random.Next(4) > 0)];
            foreach (CoreSchemaElement element in held)
                fields.Set(element, Value(element.Type, random));

            // The layout to match: the count, then name and value of each held field in the order
            // of Slots.
            byte[] spelt = Stores.Write(store, writer =>
            {
                writer.Write(held.Length);
                foreach (CoreSchemaElement element in held)
                {
                    writer.WriteString(element.Name);
                    element.write(writer, fields.GetOrDefault(element.Name));
                }
            });
            Assert.Equal(spelt, Stores.Write(store, fields.Write));

            random.Shuffle(held); // other servers may send the fields in another order
            byte[] mixed = Stores.Write(store, writer =>
            {
                foreach (CoreSchemaElement element in held)
                {
                    writer.WriteString(element.Name);
                    element.write(writer, fields.GetOrDefault(element.Name));
                }
            });
            // There is no count at the front of mixed, so Read gets it as an argument. Write
            // restores the order of Slots, whatever order came in.
            CoreFields read = CoreFields.Read(new WireReader(store, mixed), schema, held.Length);
            Assert.Equal(spelt, Stores.Write(store, read.Write));
        }
    }

    private static CoreValue Value(CoreValue.Type type, Random random) => type switch
    {
        CoreValue.Type.Int => random.Next(int.MinValue, int.MaxValue),
        CoreValue.Type.Int64 => random.NextInt64(long.MinValue, long.MaxValue),
        CoreValue.Type.Real => random.NextDouble() - 0.5,
        CoreValue.Type.Boolean => random.Next(2) > 0,
        _ => new string('t', random.Next(5)),
    };
}
