using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Blocks the screen while requests run, until the last one is over. Its sign is seen only when the answer takes long.
/// A finger that is down already may still finish its tap: many requests begin by themselves.
/// </summary>
public sealed class NetworkConnecting : IMonoSingleton<NetworkConnecting>
{
    /// <summary>Seconds of game time.</summary>
    private const float PatienceOfPlayers = 4;

    [FromTemplate] private readonly CanvasGroup _group = null!;

    private Tween? _reveal;
    private int _running;

    public void Show()
    {
        if (_running++ > 0)
            return;
        if (!Pointers.IsAnyDown)
            Cover();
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
        if (_running > 0 && !Object.ActiveSelf && !Pointers.IsAnyDown)
            Cover();
    }

    private void Cover()
    {
        Object.SetActive(true);
        _group.Alpha = 0;
        _reveal?.Kill();
        _reveal = Tween.After(PatienceOfPlayers, _showGraphic, _group);
    }

    private void _showGraphic() => _group.Alpha = 1;
}
