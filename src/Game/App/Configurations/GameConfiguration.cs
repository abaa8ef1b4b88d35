using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>General settings of the game.</summary>
public sealed class GameConfiguration : ConfigurationAsset
{
    /// <summary>The module that is loaded for the name "default".</summary>
    public string defaultModule = "";

    /// <summary>Language for players who haven't chosen one.</summary>
    public string defaultLanguage = "en_us";

    public long battleResultExtraReputationStringKey;

    /// <summary>First stage of each chapter, in the chapters' order.</summary>
    public long[] chapterFirstStageID = [];

    /// <summary>Colours for normal, hard and expert.</summary>
    public Colour[] difficultyColor = [];

    /// <summary>Radius around a stage on the map that the line between stages leaves free.</summary>
    public float stageItemRadius;

    /// <summary>Seconds.</summary>
    public float chatFadeInOutDuration = 0.4f;

    // Loading tips for three bands of the account's level. For each: first text, number of texts, highest level, first title.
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

    /// <summary>First text for a server's refusals. The text for a code has this number plus the code.</summary>
    public long errorStringStart;
}
