namespace Zentor.Engine.Desktop;

/// <summary>The game can't open a window or draw in it; the message tells the player why.</summary>
public sealed class WindowException(string message) : Exception(message);
