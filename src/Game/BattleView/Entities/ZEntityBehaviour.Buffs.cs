using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>What buffs hang on the visual.</summary>
public sealed partial class ZEntityBehaviour
{
    public List<BuffBehaviour> Buffs { get; private set; } = [];

    /// <summary>In the order in which they play.</summary>
    public List<BuffHintBehaviour> BuffHints { get; private set; } = [];

    public void HintBuff(ZBuff buff, Fixed64 value)
    {
        // A buff that acts once has one thing to say.
        if (buff.Interval == Fixed.Zero && BuffHints.Exists(hint => hint.Target?.InstanceID == buff.InstanceID))
            return;
        if (!WorldBehaviour.Assets.BuffHintAssets.TryGetValue(buff.Data.Hint, out Template? template))
            return;
        BuffHintBehaviour hint = template.Instantiate<BuffHintBehaviour>(WorldBehaviour.GeneralRect.Object);
        hint.Assign(buff, value);
        BuffHintBehaviour? last = BuffHints.Count == 0 ? null : BuffHints[^1];
        BuffHints.Add(hint);
        if (last is null or { IsComplete: true })
            hint.Play();
        else
            hint.WaitAndPlay(last).Forget();
    }

    /// <summary>Drops those that have played, and keeps the others with the visual.</summary>
    public void UpdateBuffHints()
    {
        for (int i = 0; i < BuffHints.Count; i++)
        {
            BuffHintBehaviour hint = BuffHints[i];
            if (hint.IsComplete)
            {
                BuffHints.RemoveAt(i--);
                hint.OrNone()?.Object.Destroy();
            }
            else
            {
                WorldBehaviour.SetRectPosition(hint.Rect, Transform.Position);
            }
        }
    }
}
