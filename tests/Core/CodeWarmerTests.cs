/*
 * Checks that after CodeWarmer has finished, a first call compiles nothing on the calling thread,
 * using the runtime's own count of compiled methods.
 */
using System.Runtime;

namespace Zentor.Core.Tests;

public sealed class CodeWarmerTests
{
    private readonly record struct Mark(int Value, string Name);

    [Fact]
    public async Task Nothing_is_left_to_compile_at_the_first_call()
    {
        CodeWarmer.Start(typeof(CodeWarmerTests).Assembly);
        await CodeWarmer.Done;
        // No await may come between the two counts: the method could go on with another thread,
        // whose count is a different one.
        long before = JitInfo.GetCompiledMethodCount(currentThread: true);
        int sum = SumOf(3);
        long after = JitInfo.GetCompiledMethodCount(currentThread: true);
        // Asserted after the second count, so that what the assertions compile isn't included.
        Assert.Equal(3, sum);
        Assert.Equal(before, after);
    }

    /// <summary>A list of values has code of its own, which no library brings along.</summary>
    private static int SumOf(int count)
    {
        List<Mark> marks = PoolFactory.RentList<Mark>();
        for (int i = 0; i < count; i++)
            marks.Add(new Mark(i, ""));
        int sum = 0;
        for (int i = 0; i < count; i++)
            sum += marks[i].Value;
        PoolFactory.Return(marks);
        return sum;
    }
}
