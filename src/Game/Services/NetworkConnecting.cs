using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Blocks the screen while a request runs. Its sign is seen only when the answer takes long.</summary>
public sealed class NetworkConnecting : IMonoSingleton<NetworkConnecting>
{
    /// <summary>Seconds of game time.</summary>
    private const float PatienceOfPlayers = 4;

    [FromTemplate] private readonly CanvasGroup _group = null!;

    private Tween? _reveal;

    public void Show()
    {
        Object.SetActive(true);
        _group.Alpha = 0;
        _reveal?.Kill();
        _reveal = Tween.After(PatienceOfPlayers, _showGraphic, _group);
    }

    public void Hide()
    {
        _reveal?.Kill();
        Object.SetActive(false);
    }

    protected override void Init() => Hide();

    private void _showGraphic() => _group.Alpha = 1;
}
