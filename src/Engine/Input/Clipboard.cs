namespace Zentor.Engine;

/// <summary>The system's clipboard. What the player pastes into a text field comes as an input event.</summary>
public static class Clipboard
{
    /// <summary>Set by the window. Without one nothing is copied.</summary>
    public static Action<string>? Writer { get; set; }

    /// <summary>Set by the window. Without one nothing is pasted.</summary>
    public static Func<string>? Reader { get; set; }

    /// <summary>Copies the text as one line. A server's own lines would be commands if the player pasted them into a terminal.</summary>
    public static void Copy(string text) => Writer?.Invoke(string.Concat(text.Where(letter => !char.IsControl(letter))));

    /// <returns>The text on the clipboard; empty when it holds none.</returns>
    public static string Paste() => Reader?.Invoke() ?? "";
}
