namespace Zentor.Core;

/// <summary>Something that knows its place in the list of a pool's items in use.</summary>
public interface IFlyweightItem<T>
{
    LinkedListNode<T> UsingNode { get; }
}
