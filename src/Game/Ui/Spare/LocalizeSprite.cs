using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Shows a picture with words in it in the player's language: the localised text is the name of the picture.</summary>
public sealed class LocalizeSprite : Localizer
{
    /// <summary>Null: the image of its own object.</summary>
    [FromTemplate(Optional = true)] private UIImage? image = null;

    protected override void FindTarget() => image ??= Get<UIImage>();

    protected override void OnLocalize(string val)
    {
        if (image != null)
            image.Sprite = ResourceTools.GetSprite(val);
    }
}
