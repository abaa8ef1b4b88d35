using Zentor.Core;

namespace Zentor.Battle;

/// <summary>A pool for objects that battles make by the thousand, so that they don't become garbage.</summary>
public static class Reused<T>
    where T : class, IReusable, new()
{
    private static readonly ObjectPool<T> _pool = new(static () => new T(), static item => item.Renew());

    public static T Rent() => _pool.Rent();

    /// <summary>Makes objects in advance, before the battle needs them.</summary>
    public static void Stock(int count)
    {
        for (int i = 0; i < count; i++)
            _pool.Return(new T());
    }

    /// <summary>Returns an object. Nothing may refer to it any more.</summary>
    public static void Return(T? item) => _pool.Return(item);
}
