namespace Zentor.Battle;

/// <summary>Brings out a group of units that stands on the map.</summary>
public sealed class ZAIActionMapSpawnGroup : ZAIAction
{
    public string Name = "";

    public override void Invoke(ZSkillBase skill) => skill.World.TileMap?.SpawnsGroup(skill.World, Name);

    public static ZAIActionMapSpawnGroup Create(string name) => new() { Name = name };
}
