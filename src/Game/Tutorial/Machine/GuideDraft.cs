using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>
/// In a working copy a script runs as its file says now, without a build: whoever writes one changes it while the game is open.
/// </summary>
internal static class GuideDraft
{
    /// <summary>The same script when there is no working copy, or nothing was changed.</summary>
    public static GuideUnit Of(GuideUnit packed)
    {
        string file = Path.GetFullPath(Path.Combine(ContentFolder.Find(), "..", "..", "content", "guides", packed.Path + ".xml"));
        if (!File.Exists(file) || File.ReadAllText(file) is var text && text == packed.Text)
            return packed;
        var draft = new GuideUnit(packed.Path, text);
        foreach (string fault in draft.Faults)
            Log.Error(fault);
        return draft;
    }
}
