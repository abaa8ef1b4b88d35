namespace Zentor.Engine;

public class UIButton : UIControl, IPointerClick
{
    public TemplateEvent Click { get; } = new();

    public void OnPointerClick(PointerEvent pointer)
    {
        if (IsInteractable)
            Click.Raise();
    }
}
