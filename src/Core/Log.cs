namespace Zentor.Core;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>The log of all layers, for developers. Safe from any thread.</summary>
public static class Log
{
    /// <summary>Some systems name it with a slash at its end, which belongs to the rest of a path.</summary>
    private static readonly string _home =
        Path.TrimEndingDirectorySeparator(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile));

    private static readonly string _anybodysHome = OperatingSystem.IsWindows() ? "%USERPROFILE%" : "~";

    /// <summary>Each line as it is written, on the writing thread.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>Only errors are printed, and only the first line of each. Listeners get everything all the same.</summary>
    public static bool IsBrief { get; set; }

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    public static void Error(Exception error, string text) => Write(LogLevel.Error, $"{text}: {error}");

    /// <summary>
    /// Writes paths as they are for everybody: the home's name is often the player's own, and errors are shown to strangers who may help.
    /// </summary>
    public static string WithoutHome(string text) =>
        _home.Length > 1 ? text.Replace(_home, _anybodysHome) : text; // some system users have "/"

    private static void Write(LogLevel level, string text)
    {
        string line = ForTerminal(WithoutHome(level == LogLevel.Info ? text : $"{level}: {text}"));
        try
        {
            if (!IsBrief)
                Console.Error.WriteLine(line);
            else if (level == LogLevel.Error)
                Console.Error.WriteLine(new StringReader(line).ReadLine());
        }
        catch (IOException)
        {
            // The terminal has been closed: the game is about to close too, in order.
        }

        Written?.Invoke(level, text);
    }

    /// <summary>
    /// An error may quote what a server elsewhere has sent, and control characters change the terminal: its colours, its title, even the
    /// clipboard.
    /// </summary>
    private static string ForTerminal(string text) =>
        text.Any(IsControl) ? string.Concat(text.Select(letter => IsControl(letter) ? '?' : letter)) : text;

    private static bool IsControl(char letter) => char.IsControl(letter) && letter is not ('\n' or '\r' or '\t');
}
