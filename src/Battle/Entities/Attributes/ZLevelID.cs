/*
 * Pairs an id with a level, both cast to int from design data.
 */
namespace Zentor.Battle;

public record struct ZLevelID(int ID, ZLevel LV)
{
    public static ZLevelID FromDesign(Design.LevelID pair) => new((int)pair.ID, new ZLevel((int)pair.LV));
}
