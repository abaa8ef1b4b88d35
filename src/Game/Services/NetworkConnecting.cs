using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Blocks the screen while requests run. Its sign appears only when the answer takes long. Requests can start without the player's doing,
/// so a tap that has already begun isn't blocked, and after a time without touches a request blocks only when its answer doesn't come soon.
/// </summary>
public sealed class NetworkConnecting : IMonoSingleton<NetworkConnecting>
{
    /// <summary>Seconds of game time after which the sign appears.</summary>
    private const float PatienceOfPlayers = 4;

    /// <summary>
    /// Real seconds after the last touch within which a request counts as its effect and blocks at once. Other requests block after
    /// <see cref="UnseenSeconds"/>.
    /// </summary>
    private const float EffectSeconds = 2, UnseenSeconds = 0.5f;

    /// <summary>Blocks the screen until it is disposed of. Requests in a row are one wait: each may be too short for the sign.</summary>
    public readonly struct Waiting : IDisposable
    {
        private readonly NetworkConnecting? _cover = Instance;

        public Waiting() => _cover?.Show();

        public void Dispose() => _cover.OrNone()?.Hide(); // it may be destroyed at the program's end or after a restart
    }

    [FromTemplate] private readonly CanvasGroup _group = null!;

    private Tween? _reveal;
    private int _running;
    private double _touched = double.NegativeInfinity;

    /// <summary>
    /// True while a request would block at once. One that can wait shouldn't begin now: it would take the player's next click.
    /// </summary>
    public bool TakesClicks => Pointers.IsAnyDown || Time.RealNow - _touched < EffectSeconds;

    public void Show()
    {
        if (_running++ > 0)
            return;
        if (Pointers.IsAnyDown)
            return;
        if (TakesClicks)
            Cover(0);
        else
            _reveal = Tween.After(UnseenSeconds, () => Cover(UnseenSeconds), _group);
    }

    public void Hide()
    {
        if (--_running > 0)
            return;
        _reveal?.Kill();
        Object.SetActive(false);
    }

    protected override void Init()
    {
        Object.SetActive(false);
        Pointers.AnyUp += OnAnyUp;
    }

    protected override void Finish() => Pointers.AnyUp -= OnAnyUp;

    private void OnAnyUp(PointerEvent pointer)
    {
        _touched = Time.RealNow;
        if (_running > 0 && !Object.ActiveSelf && !Pointers.IsAnyDown)
            Cover(0);
    }

    private void Cover(float waited)
    {
        Object.SetActive(true);
        _group.Alpha = 0;
        _reveal?.Kill();
        _reveal = Tween.After(PatienceOfPlayers - waited, _showGraphic, _group);
    }

    private void _showGraphic() => _group.Alpha = 1;
}
