namespace Zentor.Battle.Debugging;

/// <summary>
/// Catches the frames in which something happens that a developer waits for. Off in play; a tool that switches it on calls
/// <see cref="BeginFrame"/> and <see cref="EndFrame"/> around what it looks at.
/// </summary>
public static class ZWorldDebug
{
    public static CaptureMode Mode { get; set; }

    public static ZWorldFrameData FrameData { get; } = new();

    public static List<ICaptureCondition> Conditions { get; } = [];

    /// <summary>What the conditions have found in the last frame.</summary>
    public static List<SharedObject> ConditionMatches { get; } = [];

    /// <summary>The frame is one to look at.</summary>
    public static event Action? UpdateFrame;

    public enum CaptureMode
    {
        None = 0,

        /// <summary>Frames in which a condition holds.</summary>
        Condition = 1,

        Always = 2,
    }

    public static void BeginFrame()
    {
        if (Mode != CaptureMode.None)
            FrameData.TriggerSkill.Clear();
    }

    public static void EndFrame()
    {
        if (Mode == CaptureMode.Condition)
        {
            ConditionMatches.Clear();
            foreach (ICaptureCondition condition in Conditions)
            {
                if (condition.CheckCondition(FrameData, out SharedObject? match))
                    ConditionMatches.Add(match);
            }
        }
        if (Mode == CaptureMode.Always || (Mode == CaptureMode.Condition && ConditionMatches.Count > 0))
            UpdateFrame?.Invoke();
    }
}
