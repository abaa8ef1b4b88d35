using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Trial: holds the mail page until the profile window is there.</summary>
public sealed class UIMailWindow : UIGenericWindow
{
}
