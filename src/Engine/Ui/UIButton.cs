namespace Zentor.Engine;

public class UIButton : UIControl, IPointerClick
{
    [FromTemplate]
    public TemplateEvent Click { get; } = new();

    public void OnPointerClick(PointerEvent pointer)
    {
        if (IsInteractable)
            Click.Raise();
    }
}
