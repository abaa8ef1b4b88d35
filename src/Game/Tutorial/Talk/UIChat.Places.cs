using Zentor.Engine;
using Zentor.Game.Windows;

namespace Zentor.Game.Tutorial;

// Places that a conversation leads to. They lie in the world, behind all that the lobby draws, and a curtain falls while one comes or goes.
public sealed partial class UIChat
{
    private const float CurtainSeconds = 0.25f;

    [FromTemplate] private readonly UIImage _curtain = null!;

    private SceneObject? _backgroundObj;

    /// <summary>A place that is more than a picture. The first line leads there; meanwhile nothing is seen of the lobby.</summary>
    public void SetBackground(Template? place)
    {
        if (_skip)
            return;
        GameTools.Destroy(_backgroundObj);
        _backgroundObj = null;
        if (place == null)
            return;
        _backgroundObj = place.InstantiateAsleep(background.Object.Parent);
        _backgroundObj.SetActive(false);
        _backgroundObj.Wake();
    }

    private async Task EnterPlace()
    {
        if (_backgroundObj is not { ActiveSelf: false } place)
            return;
        await Change(() =>
        {
            place.SetActive(true);
            ShowLobby(false);
            canvasGroup.Alpha = 1;
        });
    }

    /// <summary>Behind a film, so that nothing is seen before the conversation that follows.</summary>
    public void Darken()
    {
        Tween.KillAll(_curtain);
        _curtain.Object.SetActive(true);
        _curtain.Alpha = 1;
    }

    /// <summary>The film is over. If nobody says anything, it gets light again.</summary>
    public void AwaitFirstLine()
    {
        const float Patience = 1;
        _curtain.FadeTo(0, CurtainSeconds).Unscaled().Delay(Patience).OnComplete(() => _curtain.Object.SetActive(false));
    }

    /// <summary>In the dark.</summary>
    private async Task Change(Action change)
    {
        Tween.KillAll(_curtain);
        _curtain.Object.SetActive(true);
        _curtain.Touch = true;
        await _curtain.FadeTo(1, CurtainSeconds).Unscaled().Task;
        change();
        _curtain.Touch = false; // what comes into sight can be used
        _curtain.FadeTo(0, CurtainSeconds).Unscaled().OnComplete(() => _curtain.Object.SetActive(false));
    }

    /// <summary>A place lies in the world, behind all that the lobby draws.</summary>
    private static void ShowLobby(bool shown)
    {
        if (ZLobbyModule.Instance is { } lobby)
            lobby.Object.GetOrAdd<CanvasGroup>().Alpha = shown ? 1 : 0;
    }

    /// <summary>Once nothing more is seen of it.</summary>
    private void LeavePlace()
    {
        if (_backgroundObj is { ActiveSelf: true })
            ShowLobby(true);
        GameTools.Destroy(_backgroundObj);
        _backgroundObj = null;
    }
}
