using Microsoft.IO;

namespace Zentor.Core;

/// <summary>Rents short-lived lists, objects and streams, from any thread.</summary>
public static class PoolFactory
{
    private static readonly RecyclableMemoryStreamManager _MemStrmMgr = new();

    /// <summary>An empty list.</summary>
    public static List<T> RentList<T>() => ListPool<T>.Rent();

    public static List<T> RentList<T>(int capacity) => ListPool<T>.Rent(capacity);

    public static void Return<T>(List<T>? list) => ListPool<T>.Return(list);

    /// <summary>A type that is pooled item by item installs its pool once, in its static initialisation.</summary>
    public static void Setup<T>(ObjectPool<T> pool) where T : class => PartialPool<T>.SetInstance(pool);

    public static T Rent<T>() where T : class => PartialPool<T>.Rent();

    public static void Return<T>(T? obj) where T : class => PartialPool<T>.Return(obj);

    /// <summary>An empty stream that grows while it is written. Disposing it gives its storage back.</summary>
    public static MemoryStream GetMemoryStream() => _MemStrmMgr.GetStream();
}
