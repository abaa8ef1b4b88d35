namespace Zentor.Engine;

/// <summary>Facts about the machine that the game runs on. The program sets the folders before anything else starts.</summary>
public static class Device
{
    private static string? _packageFolder;

    /// <summary>As content servers name it. On this one the Escape key is the back key.</summary>
    public static string Platform => "Android";

    /// <summary>The game's version: numbers parted by dots.</summary>
    public static string Version => "1.0.0";

    /// <summary>Holds what must survive: preferences, downloaded content, the local servers' state.</summary>
    public static string DataFolder { get; set; } =
        Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            "zentor");

    /// <summary>The content that came with the program. Only read.</summary>
    public static string PackageFolder
    {
        get => _packageFolder ??= ContentFolder.Find();
        set => _packageFolder = value;
    }

    /// <summary>Raised with false when the player turns to another program, with true when he is back.</summary>
    public static event Action<bool>? FocusChanged;

    /// <summary>False while the player uses another program.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Raises <see cref="FocusChanged"/>. Called by the window.</summary>
    public static void TellFocus(bool focused)
    {
        HasFocus = focused;
        FocusChanged.Tell(focused);
    }

    public static int MemoryMB => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
}
