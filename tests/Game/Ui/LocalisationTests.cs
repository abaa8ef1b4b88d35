/*
 * Checks how texts are found by number and language, how tags and hint colours are filled in,
 * which names are forbidden and how names are put together. The tests call static classes, while
 * the HeadlessGame made for each test supplies the running game. Language and tag data outlive a
 * single test, so Dispose sets both back before it ends the game.
 */
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class LocalisationTests : IDisposable
{
    private const long Engine = 800200033;

    private readonly HeadlessGame _game = new();

    public void Dispose()
    {
        GameStringParser.SetData((GameStringParser.TagType.Aircraft, 0));
        LocalizationManager.SetLanguage("en_us");
        _game.Dispose();
    }

    [Fact]
    public void Texts_follow_the_language_that_is_saved()
    {
        Assert.Equal("Engine", LocalizationManager.Get(Engine));
        Assert.Equal("引擎", LocalizationManager.Get(Engine, "zh_cn"));
        Assert.Equal("", LocalizationManager.Get(Engine, "tlh"));
        Assert.Equal("12", LocalizationManager.Get(12)); // seen as its number
        // The second call must come back to the choice just made. An unknown code such as "tlh"
        // gives an empty text in a lookup, but falls back to en_us when it is chosen.
        LocalizationManager.SetLanguage("zh_tw");
        LocalizationManager.InitCurrentLanguage();
        Assert.Equal("zh_tw", LocalizationManager.CurrentLanguage);
        LocalizationManager.SetLanguage("tlh");
        Assert.Equal("en_us", LocalizationManager.CurrentLanguage);
    }

    [Theory]
    [InlineData("zh_CN.UTF-8", "zh_cn")]
    [InlineData("zh-Hans-SG", "zh_cn")]
    [InlineData("zh_TW.UTF-8", "zh_tw")]
    [InlineData("zh-HK", "zh_tw")]
    [InlineData("zh-Hant", "zh_tw")]
    [InlineData("en_GB.UTF-8", "en_us")]
    [InlineData("C.UTF-8", "en_us")] // says nothing: the default
    public void A_first_start_speaks_the_computers_language(string locale, string expected)
    {
        string? before = Environment.GetEnvironmentVariable("LC_ALL");
        Environment.SetEnvironmentVariable("LC_ALL", locale);
        // A saved choice would hide the computer's language, so it is deleted first. LC_ALL
        // belongs to the whole process and is put back before the assertion, so a wrong result
        // can't leave it changed.
        SaveManager.DeleteKey(Defines.SAVE_SELECTED_LANGUAGE);
        LocalizationManager.InitCurrentLanguage();
        Environment.SetEnvironmentVariable("LC_ALL", before);
        Assert.Equal(expected, LocalizationManager.CurrentLanguage);
    }

    [Fact]
    public void Tags_stand_for_what_is_known()
    {
        const string text = "{PLAYER_NAME} flies the {AIRCRAFT_NAME} {0} {NOBODY}";
        Assert.Equal(text, GameStringParser.Parse(text));
        GameStringParser.SetData((GameStringParser.TagType.Aircraft, 210100));
        Assert.Equal("{PLAYER_NAME} flies the Needletail {0} {NOBODY}", GameStringParser.Parse(text));
        // The aircraft is known by now, yet the pass for global tags leaves its tag alone.
        Assert.Equal(text, GameStringParser.ParseGlobalTags(text));
    }

    [Theory]
    [InlineData(300, -5, 16, "<color=#FF0010>hot</color> soup")]
    [InlineData(255, 128, 0, "<color=#FF8000>hot</color> soup")]
    public void Hints_are_coloured_and_can_be_bared(int r, int g, int b, string expected)
    {
        // Channels are held within 0 to 255 and written as two hex digits: 300 becomes FF, -5
        // becomes 00 and 16 becomes 10.
        string coloured = GameStringParser.ParseHintColor("{HINT_COLOR_START}hot{HINT_COLOR_END} soup", r, g, b);
        Assert.Equal(expected, coloured);
        Assert.Equal("hot soup", GameStringParser.RemoveColorCode(coloured));
    }

    [Theory]
    [InlineData("Admin", true)]
    [InlineData("管理员", true)]
    [InlineData("Skylark", false)]
    [InlineData("", false)]
    public void Some_names_are_forbidden(string name, bool forbidden) => Assert.Equal(forbidden, BadWords.Contains(name));

    [Fact]
    public void Names_are_put_together_from_their_parts()
    {
        Assert.Equal("Needletail Blueprint", App.ZContentManager.Assets.GetItem(53000001).Name);
        Assert.Equal("Lark Engine Module", App.ZContentManager.Assets.GetItem(51001011).Name);
        Assert.Equal("{0} Blueprint", new Named { NameID = 820600011 }.Name);
        // The value put in looks like a placeholder itself and must stay as it is.
        Assert.Equal("{0} Blueprint", new Named { NameID = 820600011, NameParamType = [ParamType.Value], NameParamValue = ["{0}"] }.Name);
        Assert.Equal("", new Named().Name);
    }

    /// <summary>
    /// Adds nothing of its own, so the tests see the name logic of IZContent by itself.
    /// </summary>
    private sealed class Named : IZContent<Named>;
}
