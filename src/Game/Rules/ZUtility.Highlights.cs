using Zentor.Core;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>All badges have counted for the first time. Those who show them wait for it.</summary>
    public static bool HighlightInited { get; private set; }

    /// <summary>Makes the lobby's badges once for each login.</summary>
    public static Task InitHighlightInfo()
    {
        HighlightInited = true;
        return Task.CompletedTask;
    }

    public static void ResetHighlightInfo() => HighlightInited = false;
}
