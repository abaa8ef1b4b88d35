using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Workbench.Driving;

/// <summary>A script runs as its file says now, without a build.</summary>
internal static class GuideDraft
{
    /// <summary>The guide script as its source file is now; the packed one when the file hasn't changed.</summary>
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
