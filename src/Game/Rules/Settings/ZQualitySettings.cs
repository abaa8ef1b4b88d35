/*
 * Translates the player's three quality levels into the engine's picture quality and frame rate.
 * ApplyFromSettings applies both saved choices; after that, the setters of ZOptionSetting call the
 * two Apply methods when a choice changes.
 */
using Zentor.Engine;

namespace Zentor.Game.Rules;

/// <summary>Applies the chosen quality and frame rate to the engine.</summary>
public static class ZQualitySettings
{
    /// <summary>Called at the start of the game.</summary>
    public static void ApplyFromSettings()
    {
        // Reading the property also loads the saved value into the field with which its setter
        // compares a new choice.
        ApplyFPS(ZOptionSetting.Instance.FramePerSecond);
        ApplyPicture(ZOptionSetting.Instance.PictureQuality);
    }

    public static void ApplyPicture(ZOptionSetting.QUALITY quality)
    {
        // A saved number outside the enum changes nothing, so the default arm only stands for LOW.
        if (Enum.IsDefined(quality))
            Graphics.Quality = quality switch
            {
                ZOptionSetting.QUALITY.HIGH => Quality.High,
                ZOptionSetting.QUALITY.NORMAL => Quality.Medium,
                _ => Quality.Low,
            };
    }

    public static void ApplyFPS(ZOptionSetting.QUALITY quality)
    {
        if (Enum.IsDefined(quality))
            Graphics.FrameRate = quality switch { ZOptionSetting.QUALITY.HIGH => 60, ZOptionSetting.QUALITY.NORMAL => 30, _ => 15 };
    }

    public static bool IsLowQuality() => ZOptionSetting.Instance.PictureQuality == ZOptionSetting.QUALITY.LOW;
}
