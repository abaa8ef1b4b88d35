/*
 * Forwards taps on its button to one callback and draws the active or inactive look of a tab. A
 * tap doesn't change the look: the owner gets the callback and has to call SetTabActive on the
 * tabs concerned. The sprites, colours and object lists for both states come from the template,
 * where the text and the lists may be missing.
 */
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Ui;

/// <summary>A button that switches to a page. Its owner sets which one is active.</summary>
public sealed class UITabButton : Component
{
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate(Optional = true)] private readonly SceneObject[] _goEnableList = [];
    [FromTemplate(Optional = true)] private readonly SceneObject[] _goDisableList = [];
    [FromTemplate(Optional = true)] private readonly UIText? _textTabName = null;

    // Hidden images that only hold the sprites for both states.
    [FromTemplate] private readonly UIImage _imageResBtnActive = null!;
    [FromTemplate] private readonly UIImage _imageResBtnDisactive = null!;

    [FromTemplate] private readonly Colour _activeColour = ZUtility.ColorTabPageSelected;
    [FromTemplate] private readonly Colour _disactiveColour = ZUtility.ColorTabPageNonSelected;

    /// <summary>
    /// A single slot: setting another action replaces the last one, and null makes taps do nothing.
    /// </summary>
    private Action? _onClickAction;

    public void SetOnClickAction(Action? action) => _onClickAction = action;

    public void SetTabActive(bool active)
    {
        // A button without an image skips this step, and the rest still switches.
        if (_btn.Image is { } image)
            image.Sprite = (active ? _imageResBtnActive : _imageResBtnDisactive).Sprite;
        if (_textTabName != null)
            _textTabName.Colour = active ? _activeColour : _disactiveColour;
        foreach (SceneObject shown in _goEnableList)
            shown.SetActive(active);
        foreach (SceneObject shown in _goDisableList)
            shown.SetActive(!active);
    }

    public void SetTabName(string tabName)
    {
        if (_textTabName != null)
            _textTabName.Text = tabName;
    }

    public void ButtonOnClick() => _onClickAction?.Invoke();

    protected override void OnCreated() => _btn.Click.Add(ButtonOnClick);

    protected override void OnDestroyed() => _btn.Click.Clear();
}
