using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Terms, privacy and credits. Links open in the browser.</summary>
public sealed class UIOptionOtherWindow : UIGenericWindow;
