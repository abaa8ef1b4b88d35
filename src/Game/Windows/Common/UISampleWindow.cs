using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The least that a window is: copy it to begin another one.</summary>
public sealed class UISampleWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnClose = null!;

    protected override void OnWindowAwake() => _btnClose.Click.Add(Close);
}
