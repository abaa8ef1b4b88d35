namespace Zentor.Battle;

/// <summary>Flags that tell <see cref="ZEntity.FromDesign"/> which parts to build.</summary>
public static class ZEntityCreation
{
    public const int DROP = 0;
    public const int ATTRIBUTES = 1;
    public const int STATISTICS = 2;
    public const int DETERMINES = 4;
    public const int COMMON = ATTRIBUTES | DETERMINES;
}
