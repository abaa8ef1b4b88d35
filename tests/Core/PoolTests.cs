/*
 * Checks the pools behind PoolFactory: items come back reset and leave in the order in which they
 * were returned, and a warmed list pool hands out empty lists without allocating. The pools are
 * reached through static calls, so the tests keep to different element types, Item and PoolTests.
 */
namespace Zentor.Core.Tests;

public sealed class PoolTests
{
    private sealed class Item
    {
        public int Uses;
    }

    [Fact]
    public void Items_come_back_reset_and_leave_oldest_first()
    {
        PoolFactory.Setup(new ObjectPool<Item>(() => new Item { Uses = 1 }, item => item.Uses = 0));
        Item first = PoolFactory.Rent<Item>(), second = PoolFactory.Rent<Item>();
        Assert.NotSame(first, second);

        PoolFactory.Return(second);
        PoolFactory.Return(first);
        PoolFactory.Return((Item?)null);

        Assert.Same(second, PoolFactory.Rent<Item>());
        Assert.Same(first, PoolFactory.Rent<Item>());
        Assert.Equal(0, first.Uses);
        // The pool is empty again, so the factory makes a third item with its Uses still 1. Had
        // the null been kept, it would come out here.
        Assert.Equal(1, PoolFactory.Rent<Item>().Uses);
    }

    [Fact]
    public void A_warm_list_is_empty_roomy_and_costs_nothing()
    {
        PoolFactory.Return(PoolFactory.RentList<PoolTests>(100));
        Work();

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
            Work();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Work()
        {
            List<PoolTests> list = PoolFactory.RentList<PoolTests>(-1);
            Assert.True(list.Count == 0 && list.Capacity >= 100);
            list.Add(this);
            PoolFactory.Return(list);
        }
    }
}
