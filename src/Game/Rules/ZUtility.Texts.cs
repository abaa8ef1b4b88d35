using System.Globalization;
using Zentor.Core;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private static readonly NumberTexts _levels = new("Lv.{0}");

    /// <summary>Text for a level, as it is written nearly everywhere.</summary>
    public static string LevelText(long level) => _levels[level];

    /// <summary>True when a text is only the number of another text, which is returned.</summary>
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
            result = found; // it has parameters, which aren't given here
        }

        return result.Length > 0;
    }

    /// <summary>Index of the medal's picture; below 0 for none yet.</summary>
    public static int GetMedalImageByAchievementEntity(AchievementEntity medal) => medal.Done ? 2 : medal.Level - 2;
}
