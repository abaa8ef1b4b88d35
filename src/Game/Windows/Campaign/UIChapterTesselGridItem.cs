using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The card of a chapter: its map, its boss, and the player's progress.</summary>
public sealed class UIChapterTesselGridItem : ZTesselItem<ZChapterGridItemData>, IUpdated
{
    /// <summary>Speed in screen units a second at which a long description scrolls.</summary>
    private const float MarqueeSpeed = 100;

    /// <summary>Seconds that the description stays at its start.</summary>
    private const float MarqueeRest = 3;

    private const float ProgressStart = -20;

    [FromTemplate] private readonly UIText _textIndex = null!;

    /// <summary>Says beside the number that the first difficulty is done, because the progress counts all of them.</summary>
    [FromTemplate] private readonly SceneObject[] _goNormalDone = null!;

    [FromTemplate] private readonly UIText _textName = null!;
    [FromTemplate] private readonly UIText _textMainDesc = null!;
    [FromTemplate] private readonly UIText _textFormationDesc = null!;
    [FromTemplate] private readonly UIImage _image = null!;
    [FromTemplate] private readonly UIImage _guard = null!;
    [FromTemplate] private readonly SceneObject _goLock = null!;
    [FromTemplate] private readonly UISystemLocker _locker = null!;

    /// <summary>Plays the opening of the lock.</summary>
    [FromTemplate] private readonly TimelineDirector _pdLocker = null!;

    [FromTemplate] private readonly RectTransform _goProgressRoot = null!;
    [FromTemplate] private readonly SceneObject _goProgressComplete = null!;
    [FromTemplate] private readonly SceneObject _goProgressNotComplete = null!;
    [FromTemplate] private readonly UIImage _imageProgressBar = null!;
    [FromTemplate] private readonly UIText _textProgress = null!;

    /// <summary>Explains what 100% needs. Hidden until the first points, because players first see grades after a flight.</summary>
    [FromTemplate] private readonly UIText _textGoal = null!;

    /// <summary>Light at the end of the progress bar.</summary>
    [FromTemplate] private readonly RectTransform _rtProgressEffect = null!;

    [FromTemplate] private readonly RectTransform _rtMainDescRoot = null!;
    [FromTemplate] private readonly UIHighlight _highlight = null!;
    [FromTemplate] private readonly RectTransform _rtMainDesc = null!;

    private static readonly NumberTexts _percents = new("{0}%"), _storyNodes = new(ZHighlight_Mission_Cinema.CHAPTER_NODE_KEY);

    private int _refreshed; // counts the updates, so that a reused cell doesn't show the previous chapter
    private bool _wanders;
    private float _wandered, _rest; // how far the description has scrolled, and how long it still waits

    /// <summary>Loads a chapter's pictures, so that its card has them from its first moment.</summary>
    public static Task LoadImages(int chapter)
    {
        ZChapterContent content = ZContentManager.Assets.GetChapter(chapter);
        return Task.WhenAll(ZUtility.GetCachedSprite(content.ImageAddr), ZUtility.GetCachedSprite(content.GuardImageAddr));
    }

    public Task TryPlayUnlock() => _locker.TryPlayUnlock();

    /// <summary>Scrolls a description that is longer than its place, and stops at its start each time.</summary>
    public void Update()
    {
        if (!_wanders)
            return;
        float frame = _rtMainDescRoot.Width, text = _rtMainDesc.Width;
        _rest -= Time.RealDelta;
        if (_rest > 0 || text <= frame)
            return;
        _wandered += Time.RealDelta * MarqueeSpeed;
        if (_wandered >= text + frame)
        {
            _wandered = 0;
            _rest = MarqueeRest;
        }

        _rtMainDesc.AnchoredPosition = new Vector2(_wandered < text ? -_wandered : frame + text - _wandered, 0);
    }

    protected override void Show(ZChapterGridItemData item) => Fill(item).Forget();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (Data != null && _goProgressRoot.Object.ActiveSelf)
            PlayDescMarquee(); // the list may be shown again without an update
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        StopDescMarquee();
    }

    private async Task Fill(ZChapterGridItemData data)
    {
        int refreshed = ++_refreshed;
        ZChapterContent content = ZContentManager.Assets.GetChapter(data.ChapterID);
        _textIndex.Text = LocalizationManager.Format(ZDefine.LOCALIZATION_CHAPTER_TITLE, data.ChapterID);
        _textName.Text = content.Name;
        _textMainDesc.Text = content.Description;
        _textFormationDesc.Text = data.IsUnlocked ? "" : content.Limit; // the lock of an open chapter only waits for its animation
        SetImage(content).Forget();
        ShowProgress(data);
        _highlight.Assign(data.IsUnlocked ? _storyNodes[data.ChapterID] : "");

        bool gated = content.SystemUnlockID != 0, breaks = data.IsUnlocked && UISystemLocker.CanPlayUnlock(content.SystemUnlockID);
        _locker.Assign(content.SystemUnlockID);
        _goLock.SetActive(gated && !data.IsUnlocked || breaks); // a chapter can open during the lessons, when no lock breaks
        _goProgressRoot.Object.SetActive(false);
        StopDescMarquee();
        if (breaks)
        {
            await Wait.While(_locker.CanPlayUnlock, Disabled); // its turn comes after the lobby's news
            await Wait.Seconds(_pdLocker.Duration, Disabled);
        }

        if (refreshed != _refreshed || gated && !data.IsUnlocked)
            return;
        _goProgressRoot.Object.SetActive(true);
        PlayDescMarquee();
        if (breaks)
            PlayProgressRootFadeIn();
    }

    private void ShowProgress(ZChapterGridItemData data)
    {
        bool complete = data.TotalPoint > 0 && data.GainedPoint == data.TotalPoint;
        float share = data.TotalPoint > 0 ? (float)data.GainedPoint / data.TotalPoint : 0;
        _goProgressComplete.SetActive(complete);
        _goProgressNotComplete.SetActive(!complete);
        _textProgress.Text = _percents[share * 100];
        _textGoal.Object.SetActive(data.GainedPoint > 0);
        foreach (SceneObject part in _goNormalDone)
            part.SetActive(data.IsNormalDone && !complete);
        if (complete)
            return;
        _imageProgressBar.FillAmount = share;
        _rtProgressEffect.AnchoredPosition = new Vector2(share * _imageProgressBar.Rect.Width, _rtProgressEffect.AnchoredPosition.Y);
    }

    private async Task SetImage(ZChapterContent content)
    {
        ZChapterGridItemData? data = Data;
        Sprite? ground = await ZUtility.GetCachedSprite(content.ImageAddr) ?? await ZUtility.GetCachedSprite(content.DefaultImageAddr);
        Sprite? guard = await ZUtility.GetCachedSprite(content.GuardImageAddr);
        if (data != Data)
            return;
        _image.OverrideSprite = ground;
        _guard.OverrideSprite = guard;
        _guard.Object.SetActive(guard != null);
    }

    private void StopDescMarquee() => _rtMainDescRoot.Object.SetActive(_wanders = false);

    private void PlayDescMarquee()
    {
        _rtMainDescRoot.Object.SetActive(_wanders = true);
        _wandered = 0;
        _rest = MarqueeRest;
        _rtMainDesc.AnchoredPosition = Vector2.Zero;
    }

    private void PlayProgressRootFadeIn()
    {
        float rest = _goProgressRoot.AnchoredPosition.X;
        _goProgressRoot.AnchoredPosition += new Vector2(ProgressStart, 0);
        _goProgressRoot.MoveTo(new Vector2(rest, _goProgressRoot.AnchoredPosition.Y), 0.3f).Unscaled();
    }
}
