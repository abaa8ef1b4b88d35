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
        await _shows.Play($"{status}");
        ShowStar(status);
    }
}
