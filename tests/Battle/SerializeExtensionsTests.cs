/*
 * Pins the bytes of compact integers in both directions: the sign moves to the lowest bit, then
 * seven bits go into each byte, low ones first. So -300 becomes 599, written as D7 04.
 */
namespace Zentor.Battle.Tests;

public class SerializeExtensionsTests
{
    [Theory]
    [InlineData(0, "00")]
    [InlineData(-1, "01")]
    [InlineData(63, "7E")]
    [InlineData(-64, "7F")]
    [InlineData(64, "8001")]
    [InlineData(-300, "D704")]
    [InlineData(8192, "808001")]
    [InlineData(int.MaxValue, "FEFFFFFF0F")]
    [InlineData(int.MinValue, "FFFFFFFF0F")]
    public void Compact_integers_keep_their_bytes(int value, string bytes)
    {
        var stream = new MemoryStream();
        SerializeExtensions.Write7BitEncodedInt(new BinaryWriter(stream), value);
        Assert.Equal(bytes, Convert.ToHexString(stream.ToArray()));
        Assert.Equal(value, Read(bytes));
    }

    [Fact]
    public void A_fifth_byte_counts_with_its_low_bits_and_must_be_the_last()
    {
        // Of the fifth byte four bits still fit into 32, so 7F reads like 0F. A continuation bit
        // there is a format error, whereas a lone 80 runs out of input.
        Assert.Equal(int.MinValue, Read("FFFFFFFF7F"));
        Assert.Throws<FormatException>(() => Read("8080808080"));
        Assert.Throws<EndOfStreamException>(() => Read("80"));
    }

    private static int Read(string bytes) =>
        SerializeExtensions.Read7BitEncodedInt(new BinaryReader(new MemoryStream(Convert.FromHexString(bytes))));
}
