/*
 * Pairs two bounds without checking their order; a custom move that slows down has Min above Max.
 */
namespace Zentor.Battle;

public struct MinMax<T>(T min, T max)
{
    public T Min = min;
    public T Max = max;
}
