/*
 * Celebrates either a new rank or a place in the world ranking, with one window for both. A Play
 * method comes first: it calls Begin, which switches the matching half of the template on, and
 * then fills in that half. OnOpened starts the effect afterwards, and the timeline it uses follows
 * from _isWorld.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Shows a new rank in the arena, or a place in the world ranking.</summary>
public sealed class UIPVPRankingUpWindow : UIShowWindow
{
    private const long NewWing = 810007022, PlaceInWorld = 810009635;

    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly SceneObject _confetti = null!;
    [FromTemplate] private readonly SceneObject _goGroupRankingUp = null!;
    [FromTemplate] private readonly UIImage _imageOldGroupRanking = null!;
    [FromTemplate] private readonly UIImage _imageNewGroupRanking = null!;
    [FromTemplate] private readonly UIText _textNewGroupRanking = null!;
    [FromTemplate] private readonly UIText _textResultOldGroupRanking = null!;
    [FromTemplate] private readonly UIText _textResultNewGroupRanking = null!;
    [FromTemplate] private readonly SceneObject _goWorldRankingUp = null!;
    [FromTemplate] private readonly SceneObject _worldPaint = null!;
    [FromTemplate] private readonly UIText _textWorldMaxRanking = null!;
    [FromTemplate] private readonly UIText _textWorldResultRanking = null!;

    private bool _isWorld;

    /// <summary>
    /// Read from _isWorld each time, so the field has to be set before anything asks for the name.
    /// </summary>
    protected override string Timeline => _isWorld ? "World" : "Group";

    public async Task PlayPVPGroupRankingUp(int oldRanking, int newRanking)
    {
        Begin(isWorld: false, isJoy: true);
        ZRankingPVPContent old = ContentOf(oldRanking), risen = ContentOf(newRanking);
        _textResultOldGroupRanking.Text = old.Name;
        _textNewGroupRanking.Text = _textResultNewGroupRanking.Text = risen.Name;
        // Both medals load side by side, and the task ends only when both are done, so a caller
        // that awaits it can open the window with its pictures in place.
        await Task.WhenAll(
            ZUtility.SetCachedSprite(_imageOldGroupRanking, old.ImageMedalAnimationAddr, false),
            ZUtility.SetCachedSprite(_imageNewGroupRanking, risen.ImageMedalAnimationAddr, false));
    }

    /// <param name="maxRankLevel">The highest rank. Only players with it are in the world ranking.</param>
    /// <param name="before">The place that was shown last; 0 for none. A worse one isn't celebrated.</param>
    public void PlayWorldRankingUp(int maxRankLevel, int worldRanking, int before = 0)
    {
        // Smaller places are better. After 20, a 12 or another 20 gets confetti and a 25 doesn't;
        // with 0 before, any place does.
        Begin(isWorld: true, isJoy: before == 0 || worldRanking <= before);
        _textWorldMaxRanking.Text = ZContentManager.Assets.GetRankingPVP(maxRankLevel).Name;
        _textWorldResultRanking.Text = LocalizationManager.Format(ZDefine.LOCALIZATION_PVP_WORLD_RANKING_UP_PERFORMANCE, worldRanking);
    }

    protected override void OnOpened() => PlayTimelineEffect();

    private void Begin(bool isWorld, bool isJoy)
    {
        // Set before Prepare, because Timeline depends on it.
        _isWorld = isWorld;
        _title.TextID = isWorld ? PlaceInWorld : NewWing;
        _confetti.SetActive(isJoy);
        _worldPaint.SetActive(isJoy);
        _goGroupRankingUp.SetActive(!isWorld);
        _goWorldRankingUp.SetActive(isWorld);
        Prepare();
    }

    private static ZRankingPVPContent ContentOf(int rank)
    {
        ZRankingPVPContent content = ZContentManager.Assets.GetRankingPVP(rank);
        // A different ID means the lookup answered with content for another rank. That is logged,
        // and the content is used all the same.
        if (content.ID != rank)
            Log.Error($"Invalid PVP rank value {rank} to get content");
        return content;
    }
}
