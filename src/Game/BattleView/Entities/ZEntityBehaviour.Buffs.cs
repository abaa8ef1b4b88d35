using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

// Visuals and hints of the entity's buffs.
public sealed partial class ZEntityBehaviour
{
    public List<BuffBehaviour> Buffs { get; private set; } = [];

    /// <summary>Hints that play or wait, in their order.</summary>
    public List<BuffHintBehaviour> BuffHints { get; private set; } = [];

    public void HintBuff(ZBuff buff, Fixed64 value)
    {
        // A buff that acts once has only one hint.
        if (buff.Interval == Fixed.Zero)
            foreach (BuffHintBehaviour listed in BuffHints)
                if (listed.Target?.InstanceID == buff.InstanceID)
                    return;
        if (!WorldBehaviour.Assets.BuffHintAssets.TryGetValue(buff.Data.Hint, out Prefab<BuffHintBehaviour>? prefab))
            return;
        // Drops that are picked up by the dozen all say the same: if each waited for its turn, the last would be told of a minute later.
        // The first hint plays already, and may be nearly over.
        for (int i = 1; i < BuffHints.Count; i++)
            if (BuffHints[i].Source == prefab && BuffHints[i].Value == value)
                return;
        BuffHintBehaviour hint = prefab.Take(WorldBehaviour.GeneralRect.Object);
        hint.Source = prefab;
        hint.Assign(buff, value);
        hint.Object.SetActive(false);
        BuffHints.Add(hint);
        UpdateBuffHints();
    }

    /// <summary>Puts a hint that has played to its end back into the pool, starts the next, and moves it with the visual.</summary>
    public void UpdateBuffHints()
    {
        while (BuffHints.Count > 0)
        {
            BuffHintBehaviour hint = BuffHints[0];
            if (!hint.IsComplete)
            {
                if (!hint.IsPlaying)
                    hint.Play();
                WorldBehaviour.SetRectPosition(hint.Rect, Transform.Position);
                hint.StayWithin(WorldBehaviour.GeneralRect.Area);
                return;
            }

            BuffHints.RemoveAt(0);
            WorldBehaviour.Assets.RecycleAfterSeconds(hint, 0);
        }
    }

    private void DropBuffHints()
    {
        foreach (BuffHintBehaviour hint in BuffHints)
            WorldBehaviour.Assets.RecycleAfterSeconds(hint, 0);
        BuffHints.Clear();
    }
}
