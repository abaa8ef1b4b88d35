/*
 * Creates a film from its template inside a frame, fades it in, and removes it when it ends. A
 * stop of the director leads through End and FadeOut to Close, while a restart, a failed start or
 * another call of Play goes to Close directly. Close restores the music and calls the caller's
 * action. The field _player ties this together: it is set while a film exists, and the Escape key
 * and focus changes act only then.
 */
using System.Numerics;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Platform;

/// <summary>
/// Plays a film over everything else. The lobby's music stops meanwhile. The film pauses while the player uses another program.
/// </summary>
public sealed class VideoManager : IMonoSingleton<VideoManager>
{
    /// <summary>
    /// Also the time for which Rotate holds its lock, so the lock lasts as long as the turn.
    /// </summary>
    private const float FadeSeconds = 0.3f;

    /// <summary>The film's frame, which the button rotates.</summary>
    [FromTemplate] private readonly RectTransform _movieImage = null!;

    [FromTemplate] private readonly CanvasGroup _canvasGroup = null!;
    [FromTemplate] private readonly UIImage _rotateImage = null!;

    /// <summary>Pictures of the button: upright, rotated.</summary>
    [FromTemplate] private readonly Sprite[] _rotateSprite = null!;

    private VideoClip? _player;
    private Action? _whenFinished;
    /// <summary>
    /// Upright size, measured once in LateInit, so that repeated turns start from the same numbers.
    /// </summary>
    private Vector2 _originalSize;
    private bool _rotated;
    private string _musicBefore = "";

    /// <summary>
    /// Stays true during the fade-out, because Close is what clears the player.
    /// </summary>
    public static bool IsPlaying => HasInstance() && Instance!._player != null;

    /// <summary>Plays a film, and returns when it is visible. A film that can't be shown counts as seen.</summary>
    /// <param name="finished">Called once when the film is no longer visible, however it has ended.</param>
    public async Task Play(Template clip, Action? finished)
    {
        // This must come first: it calls the earlier film's action before the new one is stored,
        // and restarts the earlier music before CurrentBGM is read below.
        Close(); // ends the film that is playing
        SetRotate(false, false);
        Object.SetActive(true);
        // Stored before the film is created, so that Close can call it even if the start fails.
        _whenFinished = finished;
        try
        {
            _player = clip.Instantiate(_movieImage.Object).Get<VideoClip>() ?? throw new InvalidOperationException("it is no film");
            _musicBefore = AudioManager.CurrentBGM;
            AudioManager.StopMusic();
            AudioManager.PlayMusic(_player.Music);
            _player.Director.Stopped.Add(End);
            _player.Director.Play();
        }
        catch (Exception error)
        {
            Log.Error(error, $"{this}, {clip.Path}");
            Close();
            return;
        }

        await _canvasGroup.FadeTo(1, FadeSeconds).Unscaled().Task;
    }

    [BoundInTemplate]
    public async Task Rotate()
    {
        using ZMonitor.Lockable entry = ZMonitor.TryEnter(this);
        // A press during a turn finds the lock taken and is dropped, not queued.
        if (!entry)
            return;
        SetRotate(!_rotated, animate: true);
        await Wait.RealSeconds(FadeSeconds, Destroyed);
    }

    public void SetRotate(bool rotated, bool animate)
    {
        if (rotated == _rotated)
            return;
        _rotated = rotated;
        // The sides are swapped to keep the covered area: 1600 by 900 becomes 900 by 1600, which
        // after the quarter turn is 1600 wide and 900 high again.
        _movieImage.Size = rotated ? new Vector2(_originalSize.Y, _originalSize.X) : _originalSize;
        _rotateImage.Sprite = _rotateSprite[rotated ? 1 : 0];
        float angle = rotated ? -90 : 0;
        // A turn still running would go on overwriting the angle set here.
        Tween.KillAll(_movieImage);
        if (animate)
            Tween.To(() => _movieImage.LocalAngles.Z, Turn, angle, FadeSeconds, _movieImage).Unscaled();
        else
            Turn(angle);
    }

    private void Turn(float angle) => _movieImage.LocalAngles = new Vector3(0, 0, angle);

    protected override void LateInit()
    {
        _originalSize = _movieImage.Size;
        _canvasGroup.Alpha = 0;
        Device.FocusChanged += OnFocusChanged;
        this.Listen(EGameEvent.GAME_RESTART, Close); // or it would go on over the title
        Object.SetActive(false);
    }

    protected override void Finish()
    {
        Device.FocusChanged -= OnFocusChanged;
        // A Close after this point has no action left to call.
        _whenFinished = null;
    }

    protected override void OnUpdate()
    {
        // Stops the director instead of calling Close, so that a skipped film fades out too.
        if (_player != null && Input.WentDown(Key.Escape))
            _player.Director.Stop();
    }

    private void OnFocusChanged(bool focused)
    {
        if (_player is not { } film)
            return;
        if (focused)
            film.Director.Play();
        else
            film.Director.Pause();
    }

    private void End() => FadeOut().Forget();

    private async Task FadeOut()
    {
        VideoClip? film = _player;
        await _canvasGroup.FadeTo(0, FadeSeconds).Unscaled().Task;
        // During the fade a restart may have closed this film or Play may have started another.
        // Then the two differ, and closing here would end the wrong film.
        if (film == _player)
            Close();
    }

    private void Close()
    {
        if (_player is { } film)
        {
            _player = null;
            // Removed before the film is destroyed, so that its end can't start another fade.
            film.Director.Stopped.Remove(End);
            film.Object.Destroy();
            AudioManager.StopMusic();
            AudioManager.PlayMusic(_musicBefore);
        }

        _canvasGroup.Alpha = 0;
        Object.SetActive(false);
        // Taken out and cleared before the call: the action runs once, and if it starts another
        // film, that film's own action isn't erased.
        Action? finished = _whenFinished;
        _whenFinished = null;
        finished?.Invoke();
    }
}
