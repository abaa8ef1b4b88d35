using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>A window with a few words, for a program that can't rely on its own fonts and pictures.</summary>
public static class PlainNotice
{
    private const int LargestWidth = 640, Margin = 40, FontSize = 20, LineHeight = 30;

    private static readonly Color _ground = new(11, 24, 40, 255), _ink = new(236, 242, 248, 255), _mark = new(255, 176, 56, 255);

    /// <summary>Shows a window with a message and returns when the player closes it. Without a display it does nothing.</summary>
    /// <param name="paragraphs">In English: the library's built-in font has no other letters.</param>
    public static void Show(string title, params string[] paragraphs)
    {
        try
        {
            using var display = new DisplayCheck();
            Rl.SetTraceLogLevel(TraceLogLevel.None);
            Rl.InitWindow(LargestWidth, LineHeight, title);
        }
        catch (WindowException)
        {
            return;
        }

        if (!Rl.IsWindowReady())
            return;
        int width = Math.Min(LargestWidth, Rl.GetMonitorWidth(Rl.GetCurrentMonitor()));
        string[] lines = Lines();
        Rl.SetWindowSize(width, Margin * 2 + lines.Length * LineHeight);
        Rl.ClearWindowState(ConfigFlags.HiddenWindow); // left from a window that never came
        Rl.SetTargetFPS(30);
        while (!Rl.WindowShouldClose() && Rl.GetKeyPressed() == 0 && !Rl.IsMouseButtonPressed(MouseButton.Left))
        {
            if (Rl.GetScreenWidth() != width)
            {
                width = Rl.GetScreenWidth();
                lines = Lines();
            }

            Rl.BeginDrawing();
            Rl.ClearBackground(_ground);
            for (int i = 0; i < lines.Length; i++)
                Rl.DrawText(lines[i], Margin, Margin + i * LineHeight, FontSize, i == 0 ? _mark : _ink);
            Rl.EndDrawing();
        }

        Rl.CloseWindow();

        string[] Lines() => [title, "", .. paragraphs.SelectMany(text => Wrap(text, width - 2 * Margin).Append("")), "Press any key to close."];
    }

    private static IEnumerable<string> Wrap(string text, int width)
    {
        string line = "";
        foreach (string word in text.Split(' '))
        {
            if (line.Length > 0 && Rl.MeasureText($"{line} {word}", FontSize) > width)
            {
                yield return line;
                line = "";
            }

            line = line.Length == 0 ? word : $"{line} {word}";
        }

        yield return line;
    }
}
