using System.Globalization;
using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;

namespace Zentor.Workbench.Driving;

/// <summary>Finds objects that a player sees now, and music that he hears.</summary>
internal static class Sight
{
    private const string English = "en_us";

    private static readonly Dictionary<string, string[]> _translations = [];

    /// <summary>The topmost object with that name or text whose middle lies on the screen.</summary>
    /// <param name="what">
    /// A name, names on a path, text "Claim all" for what the game says, foreign 800000000 for what it says in another language, or
    /// typed "Ace" for what stands in a text field.
    /// </param>
    public static SceneObject? Find(string what)
    {
        bool isTyped = what.StartsWith("typed ", StringComparison.Ordinal);
        string? text = isTyped || what.StartsWith("text ", StringComparison.Ordinal)
            ? what[(what.IndexOf(' ') + 1)..].Trim().Trim('"') : null;
        if (text is { Length: >= 9 } && long.TryParse(text, out long id))
            text = LocalizationManager.Get(id); // so that the same script works in every language
        string[] says = what.StartsWith("foreign ", StringComparison.Ordinal) ? InOtherLanguages(what[8..])
            : text == null ? []
            : isTyped ? [text]
            : InThisLanguage(text);
        string[] names = what.Split('/');
        return Everything()
            .LastOrDefault(node => (says.Length == 0 ? ObjectFinder.Matches(node, names)
                    : node.Get<UIText>() is { } label && says.Any(words => label.Text.Contains(words, StringComparison.OrdinalIgnoreCase))
                        && node.GetInParents<UITextInput>()?.Label == label == isTyped)
                && Screen.Area.Contains(PointOf(node.Rect, 0.5f, 0.5f)));
    }

    /// <summary>Translates a text of a script, which is in English, into the player's language. Names and numbers stay.</summary>
    private static string[] InThisLanguage(string english)
    {
        if (LocalizationManager.CurrentLanguage == English || ZentorDocument.Instance is not { } document)
            return [english];
        if (!_translations.TryGetValue(english, out string[]? words))
            _translations[english] = words =
            [
                english,
                .. document.StringTable.Where(row => row.Value.In(English) == english)
                    .Select(row => LocalizationManager.Get(row.Key)).Distinct(),
            ];
        return words;
    }

    private static string[] InOtherLanguages(string id) =>
        [.. LocalizationManager.GetStrings(long.Parse(id, CultureInfo.InvariantCulture))
            .Where(language => language.Key != LocalizationManager.CurrentLanguage).Select(language => language.Value)];

    public static IEnumerable<SceneObject> Everything() =>
        Scenes.Loaded.Append(Scenes.Persistent).SelectMany(scene => scene.Roots).SelectMany(Below);

    public static IEnumerable<string> Music() => Scenes.Loaded.Append(Scenes.Persistent).SelectMany(scene => scene.Roots)
        .SelectMany(root => root.AllBelow<AudioSource>())
        .Where(source => source is { IsPlaying: true, Volume: > 0 } && source.Group == SoundGroup.Music)
        .Select(source => source.Clip!.Name);

    /// <summary>
    /// Whether a tap on the object reaches it. Not while its page is still moving in, or while the game waits for the servers.
    /// </summary>
    public static bool TakesTouches(SceneObject node)
    {
        if (Pointers.ReceiverOf<IPointerClick>(node) is not { } meant)
            return true;
        SceneObject? reached = Pointers.ReceiverOf<IPointerClick>(Interface.Hit(PointOf(node.Rect, 0.5f, 0.5f))?.Object);
        if (reached != meant && !IsBelow(reached, node))
            return false;
        for (SceneObject? above = node; above != null; above = above.Parent)
            if (above.Get<CanvasGroup>() is { Interactable: false })
                return false;
        return true;
    }

    /// <summary>Lists windows, buttons with their texts, and all other texts, for the message of a step that found nothing.</summary>
    public static string Describe()
    {
        SceneObject[] seen = [.. Everything().Where(node => Screen.Area.Contains(PointOf(node.Rect, 0.5f, 0.5f)))];
        HashSet<SceneObject> told = [];
        var lines = new List<string>();
        foreach (SceneObject node in seen.Where(node => node.Get<UIGenericWindow>() != null || node.Get<IPointerClick>() != null))
        {
            SceneObject[] texts = [.. seen.Where(text => text.Get<UIText>() is { Text.Length: > 0 } && IsBelow(text, node))];
            told.UnionWith(texts);
            lines.Add($"  {ShortPath(node)} {string.Join(' ', texts.Take(4).Select(Quoted))}");
        }

        lines.Add("  "
            + string.Join(' ', seen.Where(node => node.Get<UIText>() is { Text.Length: > 0 } && !told.Contains(node)).Select(Quoted)));
        return string.Join('\n', lines.Distinct());
    }

    private static bool IsBelow(SceneObject? node, SceneObject above)
    {
        while (node != null && node != above)
            node = node.Parent;
        return node != null;
    }

    private static string Quoted(SceneObject text) => $"\"{text.Get<UIText>()!.Text}\"";

    private static string ShortPath(SceneObject node) => node.Parent is { } parent ? $"{parent.Name}/{node.Name}" : node.Name;

    private static IEnumerable<SceneObject> Below(SceneObject node) =>
        node is not { ActiveInHierarchy: true, Transform: RectTransform } || node.Get<CanvasGroup>() is { Alpha: <= 0 }
            ? []
            : node.Children.SelectMany(Below).Prepend(node);

    /// <summary>A point of a rectangle on the screen, by shares of its size from the lower left.</summary>
    public static Vector2 PointOf(RectTransform rect, float x, float y)
    {
        Vector3 at = rect.ToWorld(new Vector3(rect.Area.Min + rect.Size * new Vector2(x, y), 0));
        return new Vector2(at.X, at.Y);
    }
}
