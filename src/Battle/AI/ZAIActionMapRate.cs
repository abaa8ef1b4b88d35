namespace Zentor.Battle;

/// <summary>Sets the rate towards which the ground's speed changes.</summary>
public sealed class ZAIActionMapRate : ZAIAction
{
    public Fixed Value;

    public override void Invoke(ZSkillBase skill) => skill.World.Mileage._Modifier2.TarValue = Value;

    public static ZAIActionMapRate Create(Fixed value) => new() { Value = value };
}
