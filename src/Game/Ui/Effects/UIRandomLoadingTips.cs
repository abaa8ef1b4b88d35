using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;

namespace Zentor.Game.Ui;

/// <summary>Shows a random tip for the player's level each time it is enabled.</summary>
public sealed class UIRandomLoadingTips : Component
{
    [FromTemplate] private readonly UIText _text = null!;
    [FromTemplate] private readonly UIText _title = null!;

    protected override void OnEnabled() => showTips();

    private void showTips()
    {
        GameConfiguration tips = Configuration.ResolveConfiguration<GameConfiguration>() ?? new GameConfiguration();
        int level = ZClient.Account?.Level ?? 0;
        // Above the last level band the tips of the first band are used again.
        (long text, int count, long title) = level <= tips.loadingTipsStringLevel1 || level > tips.loadingTipsStringLevel3
            ? (tips.loadingTipsStringStart1, tips.loadingTipsStringCount1, tips.loadingTipsTitleStart1)
            : level <= tips.loadingTipsStringLevel2
                ? (tips.loadingTipsStringStart2, tips.loadingTipsStringCount2, tips.loadingTipsTitleStart2)
                : (tips.loadingTipsStringStart3, tips.loadingTipsStringCount3, tips.loadingTipsTitleStart3);
        if (count < 1)
        {
            Object.SetActive(false);
            return;
        }

        int chosen = Random.Shared.Next(count);
        _text.Text = LocalizationManager.Get(text + chosen);
        _title.Text = LocalizationManager.Get(title + chosen);
    }
}
