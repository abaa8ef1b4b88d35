/*
 * Marks each chapter that has an unlocked story not yet passed, and keeps one more node for the
 * chapter opened last. All counts share the cached story states in HighlightAnswers, which are
 * requested again only after a stage result.
 */
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>Chapters with a new story that the player hasn't watched yet.</summary>
public sealed class ZHighlight_Mission_Cinema : ZHighlight
{
    public const string CHAPTER_NODE_KEY = "Mission.Campaign.{0}.Cinema";

    /// <summary>Node of the chapter that the player has opened last.</summary>
    private const string Last = "Mission.Campaign.Cinema";

    protected override Task OnRegister()
    {
        Group("Mission", "Mission.Campaign");
        List<string> nodes = [Last];
        foreach (ZChapterContent chapter in ZContentManager.Assets.chapters.Where(chapter => chapter.CinemaIds.Length > 0))
        {
            nodes.Add(Key(CHAPTER_NODE_KEY, chapter.ID));
            Count(nodes[^1], "Mission.Campaign", () => _CheckChapter(chapter));
        }

        // The saved chapter is read at each count, so this node follows the player's choice
        // without being registered again.
        Count(Last, "", () => _CheckChapter(ZContentManager.Assets.GetChapter(SaveManager.GetInt(ZDefine.KEY_LAST_SELECT_CHAPTER))));
        ListenToWindow(ZDefine.WINDOW_CAMPAIGN, opened: () => Notify(Last));
        Listen(EGameEvent.STAGE_RESULTED, () => // a victory may unlock a story
        {
            // Comes before the recounts, which would otherwise use the states from before the
            // flight.
            HighlightAnswers.Current.Stories.SetDirty();
            nodes.ForEach(Notify);
        });
        return Task.CompletedTask;
    }

    private static async Task<int> _CheckChapter(ZChapterContent chapter)
    {
        // Needed for the chapter opened last, which may be one without stories; the loop in
        // OnRegister leaves those out.
        if (chapter.CinemaIds.Length == 0)
            return 0;
        IReadOnlyList<StageStatus> stories = await HighlightAnswers.Current.Stories.Check();
        return stories.Any(story => !story.Pass && ZUtility.Unlocked(story) && Array.IndexOf(chapter.CinemaIds, story.Stage_id) >= 0)
            ? 1 : 0;
    }
}
