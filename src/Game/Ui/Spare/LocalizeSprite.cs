using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>For pictures with words in them: the text names the picture.</summary>
public sealed class LocalizeSprite : Localizer
{
    /// <summary>The object's own when the template names none.</summary>
    [FromTemplate(Optional = true)] private UIImage? image = null;

    protected override void FindTarget() => image ??= Get<UIImage>();

    protected override void OnLocalize(string val)
    {
        if (image != null)
            image.Sprite = ResourceTools.GetSprite(val);
    }
}
