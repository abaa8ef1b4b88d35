using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Closes a menu that lies over a page when the player presses Escape or anything beside it. That press still does what it does without
/// the menu.
/// </summary>
/// <param name="parts">The menu and the button that opens it.</param>
public sealed class OpenMenu(Action close, params UIGraphic[] parts) : IUpdateHandler
{
    private static OpenMenu? _shown;

    /// <summary>Closes the menu that is open. False when there is none.</summary>
    public static bool GoBack()
    {
        if (_shown is not { } menu)
            return false;
        menu.Close();
        return true;
    }

    /// <summary>Call this whenever the menu opens or closes.</summary>
    public void Show(bool isOpen)
    {
        if (isOpen == (_shown == this))
            return;
        _shown?.Close();
        if (!isOpen)
            return;
        _shown = this;
        UpdateManager.Add(this);
    }

    public void OnUpdateManaged()
    {
        foreach (InputEvent what in Input.Events)
            if (what.Kind == InputKind.PointerDown && !Array.Exists(parts, part => part.IsHit(what.Position)))
            {
                Close();
                return;
            }
    }

    private void Close()
    {
        _shown = null;
        UpdateManager.Remove(this);
        close();
    }
}
