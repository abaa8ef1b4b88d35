namespace Zentor.Battle;

/// <summary>Leads the ground over to another map.</summary>
public sealed class ZAITransitTileAction : ZAIAction
{
    public string Map = "";

    public override void Invoke(ZSkillBase skill) => skill.World.TileMap?.TransitTo(skill.World, Map);

    public static ZAITransitTileAction Create(string tileName) => new() { Map = tileName };
}
