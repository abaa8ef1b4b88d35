using System.Globalization;
using Zentor.Core;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private static readonly NumberTexts Levels = new("Lv.{0}");

    /// <summary>How a level is written, but for the few places that have a way of their own.</summary>
    public static string LevelText(long level) => Levels[level];

    /// <summary>Whether a text is only the number of another one, and that one.</summary>
    public static bool IsLocalizationManagerString(string text, out string result)
    {
        result = "";
        if (!int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int id))
            return false;
        string found = LocalizationManager.Get(id);
        try
        {
            result = string.Format(CultureInfo.InvariantCulture, found);
        }
        catch (FormatException)
        {
            result = found; // it wants values that nobody gives here
        }

        return result.Length > 0;
    }

    /// <summary>Which of a medal's pictures shows it; below 0 for none yet.</summary>
    public static int GetMedalImageByAchievementEntity(AchievementEntity medal) => medal.Done ? 2 : medal.Level - 2;
}
