/*
 * Checks the references in guide scripts against the content and the design data. Faults first
 * loads the templates and collects the names of guides, then parses each script into a GuideUnit
 * and passes what its nodes refer to on to WhatIsMissing, which answers null or a fault. At the
 * end it looks up the guides that rows of Stages and SystemUnlock name.
 */
using System.Text.RegularExpressions;
using Zentor.Engine;
using Zentor.Game.Tutorial;
using Zentor.Play;

namespace Zentor.Workbench.Checks;

/// <summary>
/// Every guide script as it stands in the sources: unknown steps and fields, and windows, objects, texts, pictures,
/// pilots and people that aren't there.
/// </summary>
public sealed partial class Guides(string sources) : ICheck
{
    private readonly Design.AllDataSheet _document = DesignDocument.Read();

    public Guides() : this(Path.GetDirectoryName(Design.DocumentBuilder.FindSources())!) { }

    public IEnumerable<string> Faults()
    {
        using var loop = new GameLoop();
        using var content = new LocalContent();
        // Instantiated once for the whole run, as object references are searched in all of them. A
        // template that isn't found or has faults is left out, so an object that only it has
        // counts as missing.
        SceneObject[] templates = [.. Files("templates").Select(path => Assets.Find<Template>(path)).OfType<Template>()
            .Where(template => template.Faults.Count == 0).Select(template => template.InstantiateAsleep())];
        // Only scripts in this folder count as guides that others can name, as 'a/b' for a/b.xml;
        // the loop below checks the scripts in all folders of guides.
        HashSet<string> guides = [.. Files(Path.Combine("guides", "resource", "guide"))];
        var faults = new List<string>();
        foreach (string file in Directory.EnumerateFiles(Path.Combine(sources, "guides"), "*.xml", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal))
        {
            var unit = new GuideUnit(Path.GetFileNameWithoutExtension(file),
                File.ReadAllText(file), Path.GetRelativePath(Directory.GetCurrentDirectory(), file));
            faults.AddRange(unit.Faults);
            // The largest count in any chat setup of the script, or 0 without one. With setups for
            // 2 and 3 people, number 3 passes and 4 is a fault.
            int people = unit.Nodes.OfType<GuideExecutionChatSetup>().Select(setup => setup.CharacterCount).DefaultIfEmpty().Max();
            foreach (GuideNode node in unit.Nodes)
                faults.AddRange(node.References()
                    .Select(reference => WhatIsMissing(reference.What, reference.Value, guides, templates, people))
                    .OfType<string>().Select(fault => $"{node.Place}: {fault}"));
        }

        faults.AddRange(_document.Stages
            .Where(stage => stage.Value.DialogueID.Length > 0 && !guides.Contains(stage.Value.DialogueID))
            .Select(stage => $"Stages {stage.Key}: there is no guide '{stage.Value.DialogueID}'"));
        faults.AddRange(_document.SystemUnlock
            .Where(system => system.Value.UnlockGuide.Length > 0 && !guides.Contains(system.Value.UnlockGuide))
            .Select(system => $"SystemUnlock {system.Key}: there is no guide '{system.Value.UnlockGuide}'"));
        return faults;
    }

    /// <summary>
    /// An empty text, 0 or a finder without a path names nothing and passes. These cases must stand
    /// first, or later ones would look them up. In paths, 'List/Item_3/Icon' is searched as 'List'
    /// and 'Tabs/Group_2/Button' as 'Tabs/Button'.
    /// </summary>
    private string? WhatIsMissing(Named what, object value, HashSet<string> guides, SceneObject[] templates, int people) => value switch
    {
        "" or 0L => null,
        ObjectFinder { Path: null or "" } => null,
        ObjectFinder finder => Array.Exists(templates, new ObjectFinder(ListEntry().Replace(finder.Path, "")).IsBelow)
            ? null
            : $"no template has an object '{finder.Path}'",
        string window when what == Named.Window =>
            Assets.Find<Template>("window/" + window) == null ? $"there is no window '{window}'" : null,
        string guide when what == Named.Guide => guides.Contains(guide) ? null : $"there is no guide '{guide}'",
        int person => person > people ? $"nobody has the number {person}" : null,
        long id => what switch
        {
            Named.Text => _document.StringTable.ContainsKey(id),
            Named.Pilot => _document.Wingmen.ContainsKey(id),
            Named.Chest => _document.Items.GetValueOrDefault(id) is { Type: Design.ItemType.TutorialChest },
            Named.SystemUnlock => _document.SystemUnlock.ContainsKey(id),
            _ => true,
        } ? null : $"there is no {what} {id}",
        _ => null,
    };

    /// <summary>Entries and rows of lists, which code names when it creates them.</summary>
    [GeneratedRegex("/Item_[0-9]+.*$|/Group_[0-9]+")]
    private static partial Regex ListEntry();

    /// <summary>
    /// Backslashes become slashes, so that the names are the same on Windows.
    /// </summary>
    private IEnumerable<string> Files(string folder) =>
        Directory.EnumerateFiles(Path.Combine(sources, folder), "*.xml", SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(Path.Combine(sources, folder), file), null).Replace('\\', '/'));
}
