namespace Zentor.Battle;

/// <summary>Lets a group of units on the map appear.</summary>
public sealed class ZAIActionMapSpawnGroup : ZAIAction
{
    public string Name = "";

    public override void Invoke(ZSkillBase skill) => skill.World.TileMap?.SpawnsGroup(skill.World, Name);

    public static ZAIActionMapSpawnGroup Create(string name) => new() { Name = name };
}
