/*
 * Writes a given name into the template's text element.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

public sealed class UIFlashingName : Component
{
    [FromTemplate] private readonly UIText _textName = null!;

    public void SetName(string name) => _textName.Text = name;
}
