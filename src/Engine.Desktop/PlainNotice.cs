using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace Zentor.Engine.Desktop;

/// <summary>A window with a few words, for a program that can't rely on its own fonts and pictures.</summary>
public static partial class PlainNotice
{
    /// <summary>
    /// Shows a message by the system's own means and returns when the player closes it. Without a display it does nothing.
    /// </summary>
    public static unsafe void Show(string title, params string[] paragraphs)
    {
        if (!DesktopWindow.FindDisplay())
            return;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO); // or it would only try what a Wayland desktop may lack, and not Xwayland
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, string.Join("\n\n", paragraphs.Select(Break)), null);
    }

    /// <summary>
    /// Breaks long lines between words. Not every system does it: there a box with a long reason would be wider than the screen.
    /// </summary>
    private static string Break(string paragraph) => LineOfWords().Replace(paragraph, "$1\n").TrimEnd();

    [GeneratedRegex(@"(.{1,80})(?:\s+|$)")]
    private static partial Regex LineOfWords();
}
