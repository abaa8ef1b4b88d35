using Zentor.Engine;
using Zentor.Game.Windows;

namespace Zentor.Game.Tutorial;

// Scenes in the background of a conversation. They are drawn behind the lobby's interface, which is hidden meanwhile. The screen is dark
// while they change.
public sealed partial class UIChat
{
    private const float CurtainSeconds = 0.25f;

    [FromTemplate] private readonly UIImage _curtain = null!;

    private SceneObject? _backgroundObj;
    private int _changes;

    /// <summary>Sets a scene as the background. It appears with the first line.</summary>
    public void SetBackground(Template? place)
    {
        if (_skip)
            return;
        MakeRoom();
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

    /// <summary>Darkens the screen behind a film, so that the lobby isn't seen before the conversation that follows.</summary>
    public void Darken()
    {
        Tween.KillAll(_curtain);
        _curtain.Object.SetActive(true);
        _curtain.Alpha = 1;
    }

    /// <summary>Called after the film. If no line follows within a second, the screen becomes bright again.</summary>
    public void AwaitFirstLine()
    {
        const float Patience = 1;
        _curtain.FadeTo(0, CurtainSeconds).Unscaled().Delay(Patience).OnComplete(() => _curtain.Object.SetActive(false));
    }

    /// <summary>Fades to dark, makes the change, and fades back.</summary>
    private async Task Change(Action change)
    {
        int own = ++_changes;
        Tween.KillAll(_curtain);
        _curtain.Object.SetActive(true);
        _curtain.Touch = true;
        await _curtain.FadeTo(1, CurtainSeconds).Unscaled().Task;
        change();
        if (own != _changes)
            return; // the next change has the curtain now
        _curtain.Touch = false; // the new scene can be used while it fades in
        _curtain.FadeTo(0, CurtainSeconds).Unscaled().OnComplete(() => _curtain.Object.SetActive(false));
    }

    /// <summary>Hides the lobby's interface, which would cover the background scene.</summary>
    private static void ShowLobby(bool shown)
    {
        if (ZLobbyModule.Instance is { } lobby)
            lobby.Object.GetOrAdd<CanvasGroup>().Alpha = shown ? 1 : 0;
    }

    /// <summary>Removes the background scene. Called when the conversation has faded out.</summary>
    private void LeavePlace()
    {
        if (_backgroundObj is { ActiveSelf: true })
            ShowLobby(true);
        GameTools.Destroy(_backgroundObj);
        _backgroundObj = null;
    }
}
