namespace Zentor.Battle.Debugging;

/// <summary>
/// Finds the frames in which one of <see cref="Conditions"/> is met. Off in play. A tool that switches it on calls
/// <see cref="BeginFrame"/> and <see cref="EndFrame"/> around each frame.
/// </summary>
public static class ZWorldDebug
{
    public static CaptureMode Mode { get; set; }

    public static ZWorldFrameData FrameData { get; } = new();

    public static List<ICaptureCondition> Conditions { get; } = [];

    /// <summary>The objects that met the conditions in the last frame.</summary>
    public static List<SharedObject> ConditionMatches { get; } = [];

    /// <summary>Raised for a frame that meets the conditions.</summary>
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
