/*
 * Feeds an IFuzzTarget with seeds counted up from 0, so an exception that escapes Feed can be had
 * again from its seed.
 */
namespace Zentor.Networking.Tests;

/// <summary>A short run of "workbench fuzz".</summary>
public sealed class FuzzTests
{
    [Theory]
    [InlineData(typeof(FrameFuzz), 20_000)]
    [InlineData(typeof(CoreObjectFileFuzz), 300)]
    public void Damaged_input_is_refused_and_nothing_else_happens(Type type, int count)
    {
        var target = (IFuzzTarget)Activator.CreateInstance(type)!;
        TextWriter errors = Console.Error;
        Console.SetError(TextWriter.Null); // each refusal is logged
        try
        {
            for (int seed = 0; seed < count; seed++)
                target.Feed(new Random(seed));
        }
        finally
        {
            // Console.Error belongs to the whole process, so it is put back even after a failure.
            Console.SetError(errors);
        }
    }
}
