using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A chest for stars. It counts in points, with two for each star.</summary>
public sealed class UIPVPStarRewardItem : Component
{
    public enum UIStatus
    {
        None,
        Lock,
        Receivable,
        Received,
    }

    /// <summary>The last star is the one that opens the chest.</summary>
    private const float LastStarScale = 1.2f;

    private const double StarGap = 0.1;

    [FromTemplate] private readonly UIButton _btnLock = null!;
    [FromTemplate] private readonly UIButton _btnReceivable = null!;
    [FromTemplate] private readonly UIButton _btnReceived = null!;
    [FromTemplate] private readonly UIPVPStar[] _uiPVPStars = null!;

    /// <param name="look">Shows the contents of a locked or empty chest.</param>
    /// <param name="open">Opens a full chest.</param>
    public void SetActions(Action look, Func<Task> open)
    {
        _btnLock.Click.Add(look);
        _btnReceived.Click.Add(look);
        _btnReceivable.Click.Add(open);
    }

    public void SetStatus(UIStatus status)
    {
        _btnLock.Object.SetActive(status == UIStatus.Lock);
        _btnReceivable.Object.SetActive(status == UIStatus.Receivable);
        _btnReceived.Object.SetActive(status == UIStatus.Received);
    }

    public void SetPoint(int maxPoint, int gainedPoint)
    {
        int stars = (maxPoint + 1) / 2;
        for (int i = 0; i < _uiPVPStars.Length; i++)
        {
            _uiPVPStars[i].Object.SetActive(i < stars);
            _uiPVPStars[i].Rect.LocalScale = new Vector3(i == stars - 1 ? LastStarScale : 1);
            _uiPVPStars[i].ShowStar(StatusOf(i, gainedPoint));
        }
    }

    /// <summary>Lets the new stars fly in, one after the other.</summary>
    public async Task SetPointAndPlayAnimation(int maxPoint, int oldGainedPoint, int newGainedPoint)
    {
        SetPoint(maxPoint, oldGainedPoint);
        for (int i = 0; i < Math.Min((maxPoint + 1) / 2, _uiPVPStars.Length); i++)
        {
            UIPVPStar.StarStatus status = StatusOf(i, newGainedPoint);
            if (status == StatusOf(i, oldGainedPoint))
                continue;
            await (status == UIPVPStar.StarStatus.Full ? _uiPVPStars[i].PlayFullAnimation() : _uiPVPStars[i].PlayHalfAnimation());
            await Wait.Seconds(StarGap, Disabled);
        }
    }

    /// <summary>Lets all stars fly in at once, for work on their show.</summary>
    public void TestingShowAnimation(int maxPoint, bool isFull)
    {
        SetPoint(maxPoint, 0);
        foreach (UIPVPStar star in _uiPVPStars.Where(star => star.Object.ActiveSelf))
            (isFull ? star.PlayFullAnimation() : star.PlayHalfAnimation()).Forget();
    }

    private static UIPVPStar.StarStatus StatusOf(int star, int points) => (UIPVPStar.StarStatus)Math.Clamp(points - 2 * star, 0, 2);
}
