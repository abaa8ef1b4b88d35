using Zentor.Engine;
using Zentor.Game.Services;
using Zentor.Game.Ui;
using Zentor.Play;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Texts that don't fit into their place, rows that run out of theirs, and pictures that are covered: in all windows with their
/// sample values, in three languages.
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
            foreach (string language in (string[])["en_us", "zh_cn", "zh_tw"])
            {
                using var loop = new GameLoop();
                using var content = new LocalContent(language);
                LocalizationManager.CurrentLanguage = language;
                SceneObject.Create("Services").Add<UpdateManager>();
                foreach (string name in content.NamesOf("window"))
                    Look(loop, name, language, faults);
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
            if (node.Get<UIText>() is { Text.Length: > 0 } text && text.Layout.Size is var size && (size.X > node.Rect.Width + Tolerance || text.Layout.Lines.Count > 1 && size.Y > node.Rect.Height + Tolerance) && node.Rect.Width > 0)
                faults.Add($"window/{name}: {language}: \"{text.Text}\" takes {size.X:0} x {size.Y:0}, and has {node.Rect.Width:0} x {node.Rect.Height:0} in {node.Parent?.Name}/{node.Name}");
            if (node.Get<UIImage>() is { Sprite.Name: Placeholder } && Math.Min(node.Rect.Width, node.Rect.Height) <= Speck)
                faults.Add($"window/{name}: {node.Parent?.Name}/{node.Name} waits for a picture and has no size");
            if (node.Get<UIRow>() != null && node.Children.Where(child => child.ActiveSelf).Sum(child => child.Rect.Width) is var all && all > node.Rect.Width + Tolerance)
                faults.Add($"window/{name}: {language}: the row {node.Parent?.Name}/{node.Name} is {node.Rect.Width:0} wide, what stands in it {all:0}");
        }

        window.DestroyNow();
    }

    private static IEnumerable<SceneObject> Below(SceneObject node) => !node.ActiveSelf || node.Transform is not RectTransform ? [] : node.Children.SelectMany(Below).Prepend(node);
}
