using Zentor.Design;

namespace Zentor.Workbench.Checks;

/// <summary>Courses without skills on which somebody still has one.</summary>
public sealed class Courses : ICheck
{
    /// <summary>From here on rows of Skills are those of leaders and pilots.</summary>
    private const long FirstOfCrew = 61_000_000;

    public IEnumerable<string> Faults()
    {
        AllDataSheet document = DesignDocument.Read();
        long[] crew = [.. document.Skills.Keys.Where(id => id >= FirstOfCrew).Order()];
        foreach ((long id, Effect effect) in document.Effects)
            if (effect.SkillCancel?.ID is { } taken && taken.Any(crew.Contains) && crew.Except(taken).ToArray() is { Length: > 0 } left)
                yield return $"Effects {id}: takes the skills of leaders and pilots, but not {string.Join(", ", left)}";
    }
}
