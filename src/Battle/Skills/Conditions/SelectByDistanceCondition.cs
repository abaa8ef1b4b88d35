/*
 * Replaces the inherited test of single entities with a sort of the whole list. Select copies the
 * candidates with distance and index into a rented list, sorts that and refills the caller's list
 * from its start.
 */
using Zentor.Core;

namespace Zentor.Battle;

/// <summary>Sorts the candidates by their distance from the owner and keeps the first ones.</summary>
public sealed class SelectByDistanceCondition : SelectCondition
{
    /// <summary>
    /// List.Sort isn't stable, so the index has to break ties. It ascends in both comparisons, also
    /// where the distance descends.
    /// </summary>
    private static readonly Comparison<Data> _nearFirst = (a, b) =>
        a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance) : a.Index.CompareTo(b.Index);

    private static readonly Comparison<Data> _farFirst = (a, b) =>
        a.Distance != b.Distance ? b.Distance.CompareTo(a.Distance) : a.Index.CompareTo(b.Index);

    public Design.DistanceType DistanceType;
    public Fixed64 MaxTarget;

    /// <param name="Index">Equal distances keep their order, so that every run trims the same entities.</param>
    private readonly record struct Data(Fixed Distance, int Index, ZEntity Entity);

    public override int Kind => TriggerKind.Timing;

    public override bool IsFilter => false;

    public override void Select(ZSkillBase skill, List<ZEntity> list, bool exclude)
    {
        if (list.Count < 2)
            return;

        List<Data> sorted = PoolFactory.RentList<Data>(list.Count);
        FVector2 from = skill.Transform.localPosition;
        for (int i = 0; i < list.Count; i++)
            sorted.Add(new Data((from - list[i].Transform!.localPosition).magnitude, i, list[i]));
        sorted.Sort(DistanceType == Design.DistanceType.Ntf ? _nearFirst : _farFirst);

        // The shift drops the 16 fraction bits, and the clamp keeps the loop below within the
        // list: of five candidates, a limit of 2.5 keeps 2, 9 keeps 5 and -1 keeps none.
        long keep = Math.Clamp(MaxTarget.RawValue >> 16, 0, list.Count);
        list.Clear();
        for (int i = 0; i < keep; i++)
            list.Add(sorted[i].Entity);
        PoolFactory.Return(sorted);
    }

    public static SelectByDistanceCondition FromDesign(Design.ByDistance design) =>
        new() { DistanceType = design.Dtype, MaxTarget = design.MaxT };
}
