/*
 * Shows a week's state by turning on one of three objects and passes clicks on to the page; the
 * state doesn't touch _Button, so setting LOCKED doesn't stop its clicks.
 */
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>The button of one of the season's weeks.</summary>
public sealed class UIEliteWeeklyMissionButton : Component
{
    public enum BUTTON_STATE
    {
        NORMAL,
        LOCKED,
        CURRENT,
    }

    [FromTemplate] private readonly SceneObject _GameObjectCurrent = null!;
    [FromTemplate] private readonly SceneObject _GameObjectNormal = null!;
    [FromTemplate] private readonly SceneObject _GameObjectLocked = null!;
    [FromTemplate] private readonly UIButton _Button = null!;

    /// <summary>
    /// Adds a handler with each call, so the page calls it once per button, in OnCreated.
    /// </summary>
    public void SetOnClickAction(Action action) => _Button.Click.Add(action);

    public void SetButtonState(BUTTON_STATE state)
    {
        _GameObjectCurrent.SetActive(state == BUTTON_STATE.CURRENT);
        _GameObjectNormal.SetActive(state == BUTTON_STATE.NORMAL);
        _GameObjectLocked.SetActive(state == BUTTON_STATE.LOCKED);
    }
}
