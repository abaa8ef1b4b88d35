using System.Text.RegularExpressions;
using Zentor.Game.App;
using Zentor.Game.Client;

namespace Zentor.Game.Ui;

/// <summary>Replaces tags in texts. {PLAYER_NAME} is always known, the others only after <see cref="SetData"/>.</summary>
public static partial class GameStringParser
{
    public enum TagType
    {
        Aircraft,
    }

    private const string _HINT_COLOR_PREFIX = "{HINT_COLOR_START}";
    private const string _HINT_COLOR_POSTFIX = "{HINT_COLOR_END}";

    private static readonly Dictionary<TagType, long> _dataMapping = [];

    private static readonly Dictionary<string, (bool IsGlobal, Func<string, string> Replace)> _tagFuncMap = new()
    {
        ["{PLAYER_NAME}"] = (true, tag => ZClient.Account?.PlayerName is { Length: > 0 } name ? name : tag),
        ["{AIRCRAFT_NAME}"] = (false,
            tag => _dataMapping.GetValueOrDefault(TagType.Aircraft) is > 0 and var id ? ZContentManager.Assets.GetAircraft(id).Name : tag),
    };

    /// <summary>Replaces all known tags. Unknown ones stay as they are.</summary>
    public static string Parse(string input) => Replace(input, parsingGlobal: false);

    public static string ParseGlobalTags(string input) => Replace(input, parsingGlobal: true);

    /// <summary>Sets the values of the tags for the texts that follow.</summary>
    public static void SetData(params (TagType Type, long Value)[] pairs)
    {
        foreach ((TagType type, long value) in pairs)
            _dataMapping[type] = value;
    }

    /// <summary>Colours the parts that a text marks as important.</summary>
    /// <param name="colorCode">"#FFB547"; empty for no colour.</param>
    public static string ParseHintColor(string input, string colorCode) =>
        input.Replace(_HINT_COLOR_PREFIX, colorCode.Length == 0 ? "" : $"<color={colorCode}>")
            .Replace(_HINT_COLOR_POSTFIX, colorCode.Length == 0 ? "" : "</color>");

    /// <param name="r">From 0 to 255, like the other two.</param>
    public static string ParseHintColor(string input, int r, int g, int b) =>
        ParseHintColor(input, $"#{Math.Clamp(r, 0, 255):X2}{Math.Clamp(g, 0, 255):X2}{Math.Clamp(b, 0, 255):X2}");

    public static string RemoveColorCode(string input) => ColorCode().Replace(input, "");

    private static string Replace(string input, bool parsingGlobal) =>
        !input.Contains('{') ? input : Tag().Replace(input, match =>
            _tagFuncMap.TryGetValue(match.Value, out var known) && (known.IsGlobal || !parsingGlobal)
                ? known.Replace(match.Value) : match.Value);

    [GeneratedRegex(@"{[\w\d]+}")]
    private static partial Regex Tag();

    [GeneratedRegex(@"</?color(=#?\w*)?>")]
    private static partial Regex ColorCode();
}
