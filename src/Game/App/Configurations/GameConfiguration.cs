using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>How the game presents itself.</summary>
public sealed class GameConfiguration : ConfigurationAsset
{
    /// <summary>The module that "default" stands for.</summary>
    public string defaultModule = "";

    /// <summary>For players who haven't chosen one.</summary>
    public string defaultLanguage = "en_us";

    public long battleResultExtraReputationStringKey;

    /// <summary>In the order of the chapters.</summary>
    public long[] chapterFirstStageID = [];

    /// <summary>Normal, hard, expert.</summary>
    public Colour[] difficultyColor = [];

    /// <summary>Kept free of the line between two stages on the map.</summary>
    public float stageItemRadius;

    /// <summary>Seconds.</summary>
    public float chatFadeInOutDuration = 0.4f;

    // Three bands of loading tips by the account's level: first text, number of texts, highest level, first title.
    public long loadingTipsStringStart1;
    public int loadingTipsStringCount1;
    public int loadingTipsStringLevel1;
    public long loadingTipsTitleStart1;
    public long loadingTipsStringStart2;
    public int loadingTipsStringCount2;
    public int loadingTipsStringLevel2;
    public long loadingTipsTitleStart2;
    public long loadingTipsStringStart3;
    public int loadingTipsStringCount3;
    public int loadingTipsStringLevel3;
    public long loadingTipsTitleStart3;

    /// <summary>The text for a server's refusal; that of a code follows so many ids later.</summary>
    public long errorStringStart;
}
