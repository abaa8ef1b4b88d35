/*
 * Fills one helmet slot: Assign stores the ID and switches the button, the picture and the empty
 * marker by whether it is 0, while the owner sets Selected separately.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A helmet, or an empty place as a hint that there are more.</summary>
public sealed class UIHelmet : Component
{
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly UIImage _image = null!;
    [FromTemplate] private readonly SceneObject _selected = null!;
    [FromTemplate] private readonly SceneObject _empty = null!;

    public UIButton Btn => _btn;

    public long ID { get; private set; }

    public bool Selected { set => _selected.SetActive(value); }

    public void Assign(long helmet)
    {
        ID = helmet;
        Btn.Interactable = helmet != 0;
        _empty.SetActive(helmet == 0);
        _image.Object.SetActive(helmet != 0);
        // 0 stands for no helmet, so no item is looked up for it and the hidden image keeps its
        // last sprite.
        if (helmet != 0)
            ZUtility.SetCachedSprite(_image, ZContentManager.Assets.GetItem(helmet).ImageAddr, false).Forget();
    }
}
