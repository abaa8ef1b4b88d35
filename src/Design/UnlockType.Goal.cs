namespace Zentor.Design;

public partial class UnlockType
{
    /// <summary>The number that the condition asks for; null for one without a number, or with several.</summary>
    public long? Goal => CatCase == CatOneofCase.None ? null
        : Descriptor.FindFieldByNumber((int)CatCase).Accessor.GetValue(this) is long goal ? goal
        : MRR?.Num;
}
