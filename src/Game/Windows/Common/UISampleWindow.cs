using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The smallest possible window. Copy it to start a new one.</summary>
public sealed class UISampleWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnClose = null!;

    protected override void OnWindowAwake() => _btnClose.Click.Add(Close);
}
