using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A topic of the help. A tap opens or closes it. It can contain other topics, which stay as they were.</summary>
public sealed class UIOptionHelpItem : Component
{
    [FromTemplate] private readonly int _titleId = 0;
    [FromTemplate] private readonly int _contentId = 0;
    [FromTemplate] private readonly UIText[] _titleText = null!;
    [FromTemplate] private readonly UIText _contentText = null!;

    /// <summary>What is shown while it is closed, and while it is open.</summary>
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

    /// <summary>Sets a text by its number. Without a number the template's own text stays.</summary>
    private static void Tell(UIText text, int id)
    {
        if (id > 0)
            text.Text = LocalizationManager.Get(id);
    }
}
