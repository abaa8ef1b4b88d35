namespace Zentor.Core;

/// <summary>Lists come back cleared and keep their capacity, so that a warm frame allocates nothing.</summary>
internal static class ListPool<T>
{
    static ListPool() => PartialPool<List<T>>.SetInstance(new ObjectPool<List<T>>(() => [], list => list.Clear()));

    public static List<T> Rent() => PartialPool<List<T>>.Rent();

    public static List<T> Rent(int capacity)
    {
        List<T> list = PartialPool<List<T>>.Rent();
        if (list.Capacity < capacity)
            list.Capacity = capacity;
        return list;
    }

    public static void Return(List<T>? listToCollect) => PartialPool<List<T>>.Return(listToCollect);
}
