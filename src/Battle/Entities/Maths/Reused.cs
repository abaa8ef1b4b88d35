using Zentor.Core;

namespace Zentor.Battle;

/// <summary>What battles make by the thousand: it serves again instead of becoming garbage.</summary>
public static class Reused<T>
    where T : class, IReusable, new()
{
    private static readonly ObjectPool<T> _pool = new(static () => new T(), static item => item.Renew());

    public static T Rent() => _pool.Rent();

    /// <summary>Makes the first ones ahead of their use.</summary>
    public static void Stock(int count)
    {
        for (int i = 0; i < count; i++)
            _pool.Return(new T());
    }

    /// <summary>Nobody may hold it any more.</summary>
    public static void Return(T? item) => _pool.Return(item);
}
