using Zentor.Core;

namespace Zentor.Battle;

public static class ZExtensions
{
    /// <summary>Takes the matching items out and returns them in a pooled list that the caller gives back.</summary>
    public static List<T> PopAll<T>(this List<T> items, Predicate<T> match)
    {
        List<T> popped = PoolFactory.RentList<T>(items.Count);
        int kept = 0;
        for (int i = 0; i < items.Count; i++)
        {
            T item = items[i];
            if (match(item))
                popped.Add(item);
            else
                items[kept++] = item;
        }

        items.RemoveRange(kept, items.Count - kept);
        return popped;
    }
}
