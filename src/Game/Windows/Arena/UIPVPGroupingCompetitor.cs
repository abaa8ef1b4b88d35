using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A rival's place on the radar. It is dark until the rival was found.</summary>
public sealed class UIPVPGroupingCompetitor : Component
{
    [FromTemplate] private readonly UIText _textPlayerName = null!;
    [FromTemplate] private readonly UIImage _imagePlayerPortrait = null!;
    [FromTemplate] private readonly UIImage _imagePlayerCommission = null!;
    [FromTemplate] private readonly TimelineController _tc = null!;

    private Task _darkened = Task.CompletedTask;

    public string PlayerName => _textPlayerName.Text;

    public Task InitUI() => _darkened = _tc.Play("Init");

    /// <summary>Completed when the pictures are loaded.</summary>
    public Task SetCompetitorInfo(string name, long helmet, long commission)
    {
        _textPlayerName.Text = name;
        return Task.WhenAll(
            ZUtility.SetCachedSprite(_imagePlayerPortrait, ZContentManager.Assets.GetHelmet(helmet).SmallImageAddr, false),
            ZUtility.SetCachedSprite(_imagePlayerCommission, ZContentManager.Assets.GetCommission(commission).ImageAddr, false));
    }

    public async Task PlayGrouped()
    {
        await _darkened; // it may still be loading, and would then darken a pilot who was found
        await _tc.Play("Grouped");
    }
}
