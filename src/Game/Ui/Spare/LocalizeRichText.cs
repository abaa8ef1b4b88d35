using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed class LocalizeRichText : Localizer
{
    /// <summary>The object's own when the template names none.</summary>
    [FromTemplate(Optional = true)] private UIText? text = null;

    protected override void FindTarget() => text ??= Get<UIText>();

    protected override void OnLocalize(string val)
    {
        if (text != null)
            text.Text = val;
    }
}
