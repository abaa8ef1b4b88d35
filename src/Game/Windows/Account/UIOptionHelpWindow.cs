using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Topics that unfold. All of them stand in the template.</summary>
public sealed class UIOptionHelpWindow : UIGenericWindow;
