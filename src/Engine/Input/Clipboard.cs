namespace Zentor.Engine;

/// <summary>Takes copied texts. Pasting comes as an input event.</summary>
public static class Clipboard
{
    /// <summary>Set by the window. Without one nothing is copied.</summary>
    public static Action<string>? Writer { get; set; }

    public static void Copy(string text) => Writer?.Invoke(text);
}
