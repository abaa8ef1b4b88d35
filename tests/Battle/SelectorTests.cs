/*
 * Pins the numbers a seeded VarientValueSelector gives and how many draws each kind of request
 * costs, then checks the bit operations of Int32Flags. The draw counts are measured by comparing
 * two selectors with one seed: one answers the request, the other draws plain numbers, and both
 * must then agree on the next number. A change in draws would shift the later results of a seeded
 * battle.
 */
using Zentor.Core;

namespace Zentor.Battle.Tests;

public sealed class SelectorTests
{
    [Theory]
    [InlineData(12345, 66746, 70159, 774765, 511139, 797490)]
    [InlineData(-12345, 66746, 70159, 774765, 511139, 797490)]
    public void A_seed_always_gives_the_same_numbers(int seed, params int[] expected)
    {
        // The expected array also sets the number of draws. The rows for 12345 and -12345 hold the
        // same numbers, so a seed's sign makes no difference.
        var selector = new VarientValueSelector(seed);
        Assert.Equal(expected, expected.Select(_ => selector.NextIndex(1_000_000)));
    }

    /// <summary>
    /// int.MinValue has no positive counterpart in an int, so dropping its sign needs a case of its
    /// own, which lands on int.MaxValue.
    /// </summary>
    [Fact]
    public void The_smallest_seed_is_the_largest_one() =>
        Assert.Equal(new VarientValueSelector(int.MaxValue).NextIndex(1000), new VarientValueSelector(int.MinValue).NextIndex(1000));

    /// <summary>Each draw is part of a battle's outcome, also its number and order.</summary>
    [Fact]
    public void Draws()
    {
        (string What, int Draws, Action<VarientValueSelector> Ask)[] cases =
        [
            ("a constant", 0, selector => selector.Select(VarientValue<Fixed>.Constant(3))),
            ("a range", 1, selector => selector.Select(VarientValue<Fixed>.MinMax(1, 2))),
            ("a vector's range, x first", 2, selector => selector.Select(VarientValue<FVector2>.MinMax(default, new(1, 1)))),
            ("a certain chance", 0, selector => Assert.True(selector.SelectProb(10000))),
            ("no chance", 1, selector => Assert.False(selector.SelectProb(0))),
            ("an order of four", 4, selector => PoolFactory.Return(selector.SelectIndices(4))),
            ("an order of none", 0, selector => PoolFactory.Return(selector.SelectIndices(-1))),
        ];
        Assert.All(cases, c =>
        {
            var selector = new VarientValueSelector(7);
            var twin = new VarientValueSelector(7);
            c.Ask(selector);
            for (int i = 0; i < c.Draws; i++)
                twin.NextIndex(2);
            Assert.True(twin.NextIndex(int.MaxValue) == selector.NextIndex(int.MaxValue), $"{c.What} doesn't draw {c.Draws} times");
        });
    }

    [Fact]
    public void A_shuffled_order_holds_every_index_once()
    {
        List<int> order = new VarientValueSelector(3).SelectIndices(50);
        Assert.NotEqual(Enumerable.Range(0, 50), order);
        Assert.Equal(Enumerable.Range(0, 50), order.Order());
    }

    [Fact]
    public void Flags_change_only_where_they_say()
    {
        // 4 holds one of the two bits in 6, so TrySet(6) and TryReset(6) both refuse and leave 4.
        // Set(2) returns a changed value, while AnyAndSet(2) reports the earlier state and changes
        // flags itself.
        Int32Flags flags = 4;
        Assert.False(flags.TrySet(6));
        Assert.False(flags.TryReset(6));
        Assert.Equal(6, flags.Set(2).Value);
        Assert.Equal(4, flags.Value);
        Assert.False(flags.AnyAndSet(2));
        Assert.Equal(6, flags.Value);
        Assert.True(flags.TryReset(6));
        Assert.Equal(0, flags.Value);
    }
}
