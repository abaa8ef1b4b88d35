namespace Zentor.Battle;

/// <summary>Actions with their times, listed in order.</summary>
public sealed class ZAIActionSequence : ZAIAction
{
    /// <summary>Most sequences that start one another. Design rows that refer back to themselves would never end.</summary>
    private const int MaxDepth = 8;

    [ThreadStatic] private static int _depth;

    public FrameData[] Frames = [];

    /// <param name="Time">Seconds after the sequence's start.</param>
    public readonly record struct FrameData(Fixed Time, ZAIAction Action);

    public override void Invoke(ZSkillBase skill) =>
        skill.World.AISequenceHandler.Add(ZAIActionSequencePlayer.Create(skill, this));

    public static ZAIActionSequence FromDesign(Design.IDTimeList list)
    {
        if (_depth >= MaxDepth)
            throw new ArgumentException($"AIAction sequences are nested more than {MaxDepth} deep");
        _depth++;
        try
        {
            var frames = new FrameData[list.List.Count];
            for (int i = 0; i < frames.Length; i++)
            {
                Design.AIAction row = DesignRows.Document.StageAIActions.Row(list.List[i].ID, "StageAIAction reference");
                frames[i] = new FrameData(list.List[i].T, ZAIAction.FromDesign(row));
            }

            return new ZAIActionSequence { Frames = frames };
        }
        finally
        {
            _depth--;
        }
    }
}
