using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The small print: what becomes of the player's data, and whose work is in the game. Links open in the browser.</summary>
public sealed class UIOptionOtherWindow : UIGenericWindow;
