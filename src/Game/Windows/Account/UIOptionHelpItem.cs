using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A folded letter with a topic on it; tapped, it opens and tells. Topics within it lie below, folded again or open as they were left.</summary>
public sealed class UIOptionHelpItem : Component
{
    [FromTemplate] private readonly int _titleId = 0;
    [FromTemplate] private readonly int _contentId = 0;
    [FromTemplate] private readonly UIText[] _titleText = null!;
    [FromTemplate] private readonly UIText _contentText = null!;

    /// <summary>What is seen of it folded, and what open.</summary>
    [FromTemplate] private readonly SceneObject[] _states = null!;

    [FromTemplate] private readonly SceneObject _subItems = null!;

    public bool IsSubMenuOpened { get; private set; }

    [BoundInTemplate]
    public void ButtonOnClick()
    {
        IsSubMenuOpened = !IsSubMenuOpened;
        Assign();
    }

    protected override void OnCreated()
    {
        foreach (UIText title in _titleText)
            Tell(title, _titleId);
        Tell(_contentText, _contentId);
        Assign();
    }

    private void Assign()
    {
        _states[0].SetActive(!IsSubMenuOpened);
        _states[1].SetActive(IsSubMenuOpened);
        _subItems.SetActive(IsSubMenuOpened && _subItems.Children.Count > 0);
    }

    /// <summary>Without a number the template's own words stay.</summary>
    private static void Tell(UIText text, int id)
    {
        if (id > 0)
            text.Text = LocalizationManager.Get(id);
    }
}
