using Zentor.Engine;
using Zentor.Game.Platform;

namespace Zentor.Game.App;

/// <summary>Opens the links of its text.</summary>
public sealed class ZOpenHyperLinks : Component, IPointerClick
{
    private UIText? _text;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_text?.LinkAt(pointer.Position) is { } link)
            Browser.Open(link);
    }

    protected override void OnCreated()
    {
        _text = Get<UIText>();
        _text?.Touch = true; // other texts let touches through
    }
}
