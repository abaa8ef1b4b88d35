using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A star of a chest. It can be half full.</summary>
public sealed class UIPVPStar : Component
{
    public enum StarStatus
    {
        Empty,
        Half,
        Full,
    }

    /// <summary>Seconds after which a star is in its place.</summary>
    private const double LandsAfter = 0.36;

    [FromTemplate] private readonly SceneObject _imageStarFull = null!;
    [FromTemplate] private readonly SceneObject _imageStarHalf = null!;
    [FromTemplate] private readonly SceneObject _imageStarEmpty = null!;

    /// <summary>A star flies in and lands: "Full" or "Half".</summary>
    [FromTemplate] private readonly TimelineController _shows = null!;

    public void ShowStar(StarStatus status)
    {
        _imageStarFull.SetActive(status == StarStatus.Full);
        _imageStarHalf.SetActive(status == StarStatus.Half);
        _imageStarEmpty.SetActive(status == StarStatus.Empty);
    }

    public Task PlayFullAnimation() => PlayAnimation(StarStatus.Full);

    public Task PlayHalfAnimation() => PlayAnimation(StarStatus.Half);

    private async Task PlayAnimation(StarStatus status)
    {
        Task show = _shows.Play($"{status}");
        await Wait.Seconds(LandsAfter, Disabled);
        ShowStar(status); // the one that has flown in fades over it
        await show;
    }
}
