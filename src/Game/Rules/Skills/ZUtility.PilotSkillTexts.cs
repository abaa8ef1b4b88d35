/*
 * Tells whether a change of stars gives a pilot's skill another text, and fetches the skill's name
 * or description for a star count. The check by id looks up the design and hands it to the
 * overload that compares the steps in SIDListStars. The two getters read the base id and the ids
 * by star from ZContentManager instead, and leave the choice, localization and colouring to
 * TextAtStar.
 */
using Google.Protobuf.Collections;
using Zentor.Core;
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>True when a pilot's skill has another text with more stars.</summary>
    public static bool IsUpgradePilotSkillContentChanged(long upgradeDesignID, int starBefore, int starAfter)
    {
        if (Sheets.Upgrades.TryGetValue(upgradeDesignID, out Upgrade? design))
            return IsUpgradePilotSkillContentChanged(design, starBefore, starAfter);
        Log.Error($"Invalid upgrade ID {upgradeDesignID}");
        return false;
    }

    /// <inheritdoc cref="IsUpgradePilotSkillContentChanged(long, int, int)"/>
    public static bool IsUpgradePilotSkillContentChanged(Upgrade? design, int starBefore, int starAfter)
    {
        // A step holds from its Star up to the next one, and 0 stands for none reached. With steps
        // at 3 and 5, going from 3 to 4 stars stays on step 3 and gives false, while 4 to 5 gives
        // true. A missing design or list gives false.
        return design?.SIDListStars?.List is { } steps && StepOf(steps, starBefore) != StepOf(steps, starAfter);

        static long StepOf(RepeatedField<SIDListType> steps, int star) =>
            steps.Where(step => step.Star <= star).Select(step => step.Star).Append(0).Max();
    }

    /// <param name="removeOldColorCode">True to remove the text's own colours.</param>
    /// <param name="colorCode">Colour for the parts that the text marks, as "#35C8F0".</param>
    public static string GetUpgradePilotSkillName(long upgradeDesignID, int star, bool removeOldColorCode, string colorCode) =>
        TextAtStar(ZContentManager.Assets.GetUpgrade(upgradeDesignID).NameID,
            ZContentManager.Assets.GetUpgrade(upgradeDesignID).StarNameIDs, star, removeOldColorCode, colorCode);

    /// <inheritdoc cref="GetUpgradePilotSkillName"/>
    public static string GetUpgradePilotSkillDesc(long upgradeDesignID, int star, bool removeOldColorCode, string colorCode) =>
        TextAtStar(ZContentManager.Assets.GetUpgrade(upgradeDesignID).DescriptionID,
            ZContentManager.Assets.GetUpgrade(upgradeDesignID).StarDescIDs, star, removeOldColorCode, colorCode);

    private static string TextAtStar(long id, long[] byStar, int star, bool removeOldColorCode, string colorCode)
    {
        if (star == 0)
            star = 1;
        // The array's length is the highest star allowed, so an empty one gives no text even for
        // star 1.
        if (star < 0 || star > byStar.Length)
            return "";
        // Star 1 keeps the base id; star 3 looks at entries 1 and 2, and the last one that isn't 0
        // wins. A 0 therefore means that the text of the lower star still holds.
        for (int i = 1; i < star; i++)
            if (byStar[i] != 0)
                id = byStar[i];
        if (id == 0)
            return "";
        string text = LocalizationManager.Get(id);
        // The old codes go first, so that the removal can't take out the colour that is added
        // here.
        return GameStringParser.ParseHintColor(removeOldColorCode ? GameStringParser.RemoveColorCode(text) : text, colorCode);
    }
}
