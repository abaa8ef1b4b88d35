using Zentor.Core;

namespace Zentor.Battle;

/// <summary>
/// The only source of random numbers in a battle. Each draw and its order are part of the outcome, so don't leave out draws whose
/// result is known. Only constants and certain chances take no number.
/// </summary>
public sealed class VarientValueSelector : SharedObject<VarientValueSelector>
{
    /// <summary>Chances are counted in ten-thousandths.</summary>
    public const int ProbMaxValue = 10000;

    private readonly Random? rnd;

    /// <summary>Can't draw.</summary>
    public VarientValueSelector()
    {
    }

    public VarientValueSelector(int seed) => rnd = new Random(seed);

    /// <summary>The generator's position, to compare two selectors without drawing.</summary>
    internal int Fingerprint => rnd?.Fingerprint ?? 0;

    private Random Generator => rnd ?? throw new InvalidOperationException("This selector was made without a seed.");

    public Fixed Select(VarientValue<Fixed> v) =>
        v.Type == VarientValueTypes.Range ? Generator.NextF(v.RangedValue.Min, v.RangedValue.Max) : v.ConstantValue;

    public FVector2 Select(VarientValue<FVector2> v)
    {
        if (v.Type != VarientValueTypes.Range)
            return v.ConstantValue;
        Fixed x = Generator.NextF(v.RangedValue.Min.x, v.RangedValue.Max.x);
        return new(x, Generator.NextF(v.RangedValue.Min.y, v.RangedValue.Max.y));
    }

    /// <summary>True with the chance of <paramref name="probValue"/> in <see cref="ProbMaxValue"/>.</summary>
    public bool SelectProb(uint probValue) => probValue >= ProbMaxValue || Generator.Next(ProbMaxValue) < probValue;

    public int NextProb(uint maxProbValue) => Generator.Next((int)maxProbValue);

    public int NextIndex(int count) => Generator.Next(count);

    /// <summary>The indices below <paramref name="length"/> in shuffled order, in a pooled list that the caller returns.</summary>
    public List<int> SelectIndices(int length)
    {
        List<int> indices = PoolFactory.RentList<int>(length);
        for (int i = 0; i < length; i++)
            indices.Add(i);
        for (int i = 0; i < length; i++)
        {
            // The divisor is twice the generator's range, so an entry only changes places with the nearer half.
            int other = i + (int)((ulong)Generator.Next() * (ulong)(length - i) / uint.MaxValue);
            (indices[i], indices[other]) = (indices[other], indices[i]);
        }

        return indices;
    }
}
