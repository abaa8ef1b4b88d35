/*
 * Writes the localised text that it receives in OnLocalize into a text element, and does nothing
 * if there is none.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed class LocalizeRichText : Localizer
{
    /// <summary>Null: the text of its own object.</summary>
    [FromTemplate(Optional = true)] private UIText? text = null;

    protected override void FindTarget() => text ??= Get<UIText>();

    protected override void OnLocalize(string val)
    {
        if (text != null)
            text.Text = val;
    }
}
