using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Holds the mail page alone.</summary>
public sealed class UIMailWindow : UIGenericWindow
{
}
