namespace Zentor.Engine.Raylib;

/// <summary>Nothing can be shown here; the message tells the player why.</summary>
public sealed class WindowException(string message) : Exception(message);
