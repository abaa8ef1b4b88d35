using Zentor.Engine;
using Zentor.Game.Services;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;
using Zentor.Play;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Texts that don't fit into their place, rows that run out of theirs, and pictures that are covered: in all windows with their
/// sample values and in the letters of all guides, in every language.
/// </summary>
public sealed class Layouts : ICheck
{
    /// <summary>Screen units that may overlap without being noticed.</summary>
    private const float Tolerance = 6;

    /// <summary>Stands where code puts a picture. Without a size of its own the picture gets that of this sprite.</summary>
    private const string Placeholder = "clear";

    private const float Speck = 8;

    public IEnumerable<string> Faults()
    {
        var faults = new HashSet<string>();
        Template.ShowsSamples = true;
        TextWriter told = Console.Error;
        Console.SetError(TextWriter.Null); // hide errors of windows without a signed-in player: the layout comes from the templates
        try
        {
            foreach (string language in Design.LocalizedString.Languages)
            {
                using var loop = new GameLoop();
                using var content = new LocalContent(language);
                LocalizationManager.CurrentLanguage = language;
                SceneObject.Create("Services").Add<UpdateManager>();
                foreach (string name in content.NamesOf("window"))
                    Look(loop, name, language, faults);
                LookAtLetters(loop, language, faults);
            }
        }
        finally
        {
            Template.ShowsSamples = false;
            Console.SetError(told);
        }

        return faults;
    }

    private static void Look(GameLoop loop, string name, string language, HashSet<string> faults)
    {
        SceneObject window = Assets.Find<Template>("window/" + name)!.Instantiate();
        window.SetActive(true);
        loop.Step(0.1);
        loop.Step(0.1);
        foreach (SceneObject node in Below(window))
        {
            if (node.Get<UIText>() is { Text.Length: > 0 } text && TooLarge(text) is { } fault)
                faults.Add($"window/{name}: {language}: {fault}");
            if (node.Get<UIImage>() is { Sprite.Name: Placeholder } && Math.Min(node.Rect.Width, node.Rect.Height) <= Speck)
                faults.Add($"window/{name}: {node.Parent?.Name}/{node.Name} waits for a picture and has no size");
            if (node.Get<UIRow>() != null && node.Children.Where(child => child.ActiveSelf).Sum(child => child.Rect.Width) is var all
                && all > node.Rect.Width + Tolerance)
            {
                faults.Add($"window/{name}: {language}: the row {node.Parent?.Name}/{node.Name} is {node.Rect.Width:0} wide, what stands in it {all:0}");
            }
        }

        // What the template hides at first, as tips and answers.
        // It may take the place of something else, so only what no window can hold is a fault.
        foreach (SceneObject hidden in Hidden(window).ToArray())
        {
            hidden.SetActive(true);
            loop.Step(0.1);
            foreach (SceneObject node in Below(hidden))
                if (node.Get<UIText>() is { Text.Length: > 0 } text && text.Layout.Size.X > window.Rect.Width)
                    faults.Add($"window/{name}: {language}: \"{text.Text}\" in {node.Parent?.Name}/{node.Name} is {text.Layout.Size.X:0} wide, more than the window");
            hidden.SetActive(false);
        }

        window.DestroyNow();
    }

    /// <summary>Their words stand in the guides, and no template has them as its sample.</summary>
    private static void LookAtLetters(GameLoop loop, string language, HashSet<string> faults)
    {
        SceneObject guide = Assets.Find<Template>("scene/ClickableMask")!.Instantiate();
        guide.SetActive(true);
        UIGuideLetter letter = guide.GetBelow<UIGuideLetter>(includeInactive: true)!;
        string guides = Path.Combine(Path.GetDirectoryName(Design.DocumentBuilder.FindSources())!, "guides");
        foreach (string file in Directory.EnumerateFiles(guides, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var unit = new GuideUnit(Path.GetFileNameWithoutExtension(file),
                File.ReadAllText(file), Path.GetRelativePath(Directory.GetCurrentDirectory(), file));
            foreach (GuideStatementLead lead in unit.Nodes.OfType<GuideStatementLead>())
                foreach (long id in lead.References().Where(reference => reference.What == Named.Text)
                    .Select(reference => (long)reference.Value).Where(id => id > 0))
                {
                    letter.Show(GuideSender.Parse("maren", null), id, 0, goesOn: true, lead);
                    loop.Step(0.1);
                    foreach (UIText text in letter.Object.AllBelow<UIText>())
                        if (TooLarge(text) is { } fault)
                            faults.Add($"{lead.Place}: {language}: {fault}");
                }
        }

        guide.DestroyNow();
    }

    private static string? TooLarge(UIText text) =>
        text.Layout.Size is var size && text.Rect.Width > 0
        && (size.X > text.Rect.Width + Tolerance || text.Layout.Lines.Count > 1 && size.Y > text.Rect.Height + Tolerance)
            ? $"\"{text.Text}\" takes {size.X:0} x {size.Y:0}, and has {text.Rect.Width:0} x {text.Rect.Height:0} in {text.Object.Parent?.Name}/{text.Object.Name}"
            : null;

    private static IEnumerable<SceneObject> Hidden(SceneObject node) =>
        node.Transform is not RectTransform ? [] : node.ActiveSelf ? node.Children.SelectMany(Hidden) : [node];

    private static IEnumerable<SceneObject> Below(SceneObject node) =>
        !node.ActiveSelf || node.Transform is not RectTransform ? [] : node.Children.SelectMany(Below).Prepend(node);
}
