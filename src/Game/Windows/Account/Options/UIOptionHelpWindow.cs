using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The help, with topics that can be opened. All of them are in the template.</summary>
public sealed class UIOptionHelpWindow : UIGenericWindow;
