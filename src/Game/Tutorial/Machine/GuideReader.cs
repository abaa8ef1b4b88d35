/*
 * Turns the XML of a guide script into a tree of nodes by reflection. ReadUnit parses the text,
 * ReadStatement reads a sequence of steps, and ReadNode creates one node, which Fill completes
 * from attributes and child elements, calling the other two again for deeper levels. Children that
 * name no field are handed to Place, which picks a field by type. Faults go to the caller's list
 * and created nodes to Nodes, so one reader serves one script. FieldsOf decides which fields
 * scripts can set, and ReferencesOf uses the same choice to inspect finished nodes.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Zentor.Engine;

namespace Zentor.Game.Tutorial;

/// <summary>Reads the nodes of a guide script. Faults are listed with their lines, and the rest is still read.</summary>
internal sealed partial class GuideReader(string file, List<string> faults)
{
    /// <summary>
    /// Maps element names to classes, so a new node class needs no registration:
    /// GuideExecutionPlayMusic is found as PlayMusic. The shortened names must be unique across
    /// steps, actions, conditions and tasks, because ToDictionary throws on a duplicate key.
    /// </summary>
    private static readonly Dictionary<string, Type> _types = typeof(GuideNode).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(GuideNode)))
        .ToDictionary(type => FirstWords().Replace(type.Name, ""));

    /// <summary>
    /// Holds nodes that stand as elements in the script, a parent before its children. Blocks and
    /// wrappers that the reader adds itself are not listed.
    /// </summary>
    public List<GuideNode> Nodes { get; } = [];

    public GuideStatement? ReadUnit(string xml)
    {
        try
        {
            // Without SetLineInfo the elements carry no line numbers, and Place could not tell
            // where a fault is.
            return ReadStatement(XElement.Parse(xml, LoadOptions.SetLineInfo));
        }
        catch (XmlException error)
        {
            // Text that is not well-formed XML gives this one fault and no entry, since there is
            // no tree to read further.
            faults.Add($"{file}({error.LineNumber}): {error.Message}");
            return null;
        }
    }

    /// <summary>The marked fields of a class and its bases, with the names that scripts use.</summary>
    internal static IEnumerable<(string Name, FieldInfo Field)> FieldsOf(Type type)
    {
        // GetFields on a derived class leaves out the private fields of its bases, so each level
        // is asked in turn. DeclaredOnly keeps inherited fields from coming twice. Fields of the
        // derived class come first, which matters where the first match wins.
        for (Type? at = type; at != null; at = at.BaseType)
            foreach (FieldInfo field in at.GetFields(
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (field.GetCustomAttribute<FromTemplateAttribute>() != null)
                    yield return (NameOf(field), field);
            }
    }

    /// <summary>
    /// Enters the records in lists, because those are not in Nodes. Child nodes in arrays or single
    /// fields are not entered; they are in Nodes and report their own references.
    /// </summary>
    internal static IEnumerable<(Named What, object Value)> ReferencesOf(object owner)
    {
        foreach ((_, FieldInfo field) in FieldsOf(owner.GetType()))
        {
            object? value = field.GetValue(owner);
            if (value is ObjectFinder || field.GetCustomAttribute<NamesAttribute>() != null)
                yield return (field.GetCustomAttribute<NamesAttribute>()?.What ?? Named.Object, value!);
            else if (value is ObjectFinder[] finders)
                foreach (ObjectFinder finder in finders)
                    yield return (Named.Object, finder);
            else if (value is System.Collections.IList list && value is not Array)
                foreach ((Named What, object Value) reference in list.Cast<object>().SelectMany(ReferencesOf))
                    yield return reference;
        }
    }

    /// <summary>Reads all steps below an element as a sequence.</summary>
    private GuideStatement? ReadStatement(XElement parent)
    {
        // Conditions and unknown elements become null in AsStatement and are dropped here. A
        // single step is returned as it is; none or several become a block, so an empty element
        // gives an empty block.
        GuideStatement[] all = [.. parent.Elements().Select(child => ReadNode(child)).Select(AsStatement).OfType<GuideStatement>()];
        return all.Length == 1 ? all[0] : new GuideStatementBlock(all) { Place = Place(parent) };
    }

    /// <summary>
    /// Returns null for an unknown element, whose children are then not read either.
    /// </summary>
    private GuideNode? ReadNode(XElement element)
    {
        if (!_types.TryGetValue(element.Name.LocalName, out Type? type))
        {
            faults.Add($"{Place(element)}: there is no <{element.Name}>");
            return null;
        }

        var node = (GuideNode)Activator.CreateInstance(type, nonPublic: true)!;
        node.Place = Place(element);
        // Added before Fill reads the children, which keeps Nodes in the order of the script.
        Nodes.Add(node);
        Fill(node, element);
        return node;
    }

    /// <summary>
    /// Serves both nodes and the plain records in their lists. A field that the script does not
    /// mention keeps the value from its initializer, which is therefore the default.
    /// </summary>
    private void Fill(object owner, XElement element)
    {
        (string Name, FieldInfo Field)[] fields = [.. FieldsOf(owner.GetType())];
        foreach (XAttribute attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            if (fields.FirstOrDefault(one => one.Name == name).Field is not { } field)
            {
                faults.Add($"{Place(element)}: <{element.Name}> has no attribute {name}; it has {string.Join(", ", fields.Select(one => one.Name))}");
                continue;
            }

            try
            {
                field.SetValue(owner, TemplateValues.Parse(attribute.Value, field.FieldType));
            }
            catch (FormatException error)
            {
                // Parse fails before SetValue is reached, so the field keeps its default and the
                // next attribute is still read.
                faults.Add($"{Place(element)}: {name}: {error.Message}");
            }
        }

        var loose = new List<GuideNode>();
        foreach (XElement child in element.Elements())
        {
            // A child is first looked up as a field of its parent, then as a node. Field names
            // start with a small letter and class names with a capital, and the comparison
            // respects case, so the two do not collide.
            if (fields.FirstOrDefault(one => one.Name == child.Name.LocalName).Field is not { } field)
            {
                if (ReadNode(child) is { } node)
                    loose.Add(node);
            }
            else if (field.FieldType == typeof(GuideStatement))
            {
                field.SetValue(owner, ReadStatement(child));
            }
            else
            {
                // A field that gets here must be a generic list which its class has already
                // created. Each child adds one record, so repeating the element extends the list.
                Type type = field.FieldType.GetGenericArguments()[0];
                object record = Activator.CreateInstance(type)!;
                Fill(record, child);
                ((System.Collections.IList)field.GetValue(owner)!).Add(record);
            }
        }

        Place(owner, element, fields, loose);
    }

    /// <summary>Assigns child elements that name no field to the first field of a matching type.</summary>
    private void Place(object owner, XElement element, (string Name, FieldInfo Field)[] fields, List<GuideNode> loose)
    {
        if (loose.Count == 0)
            return;
        // Compares exact types: a field of GuideStatement[] does not answer a search for
        // GuideStatement.
        FieldInfo? Of(Type type) => fields.FirstOrDefault(one => one.Field.FieldType == type).Field;
        // Conditions are separated first, so in an If element the Core child becomes the question
        // and the remaining children become the steps, wherever Core stands among them.
        GuideTrigger[] triggers = [.. loose.OfType<GuideTrigger>()];
        GuideNode[] others = [.. loose.Except(triggers)];
        if (triggers.Length > 0)
        {
            if (Of(typeof(GuideTrigger[])) is { } many)
                many.SetValue(owner, triggers);
            else if (triggers.Length == 1 && Of(typeof(GuideTrigger)) is { } one)
                one.SetValue(owner, triggers[0]);
            else
                faults.Add(
                    $"{Place(element)}: <{element.Name}> takes {(Of(typeof(GuideTrigger)) == null ? "no question" : "one question")}");
        }

        if (others.Length == 0)
            return;
        // An array of actions is used only if every child is an action; otherwise actions are
        // wrapped as steps. A single step field takes one child directly and several as a block.
        if (Of(typeof(GuideExecution[])) is { } executions && others.All(node => node is GuideExecution))
            executions.SetValue(owner, others.Cast<GuideExecution>().ToArray());
        else if (Of(typeof(GuideStatement[])) is { } statements)
            statements.SetValue(owner, others.Select(AsStatement).ToArray());
        else if (Of(typeof(GuideStatement)) is { } statement)
            statement.SetValue(owner, others.Length == 1
                ? AsStatement(others[0])
                : new GuideStatementBlock([.. others.Select(AsStatement).OfType<GuideStatement>()]) { Place = Place(element) });
        else
            faults.Add($"{Place(element)}: nothing can stand in <{element.Name}>");
    }

    /// <summary>
    /// Lets an action stand where a step is expected. The wrapper takes over the action's place, so
    /// messages about either give the same line.
    /// </summary>
    private GuideStatement? AsStatement(GuideNode? node)
    {
        if (node is GuideTrigger)
            faults.Add($"{node.Place}: a question must stand in something that asks it");
        return node is GuideExecution execution ? new GuideStatementExecute(execution) { Place = node.Place } : node as GuideStatement;
    }

    private string Place(XElement element) => $"{file}({((IXmlLineInfo)element).LineNumber})";

    /// <summary>Name of a field in scripts: "_Finder", "m_Channel" and "ID" are finder, channel and id.</summary>
    private static string NameOf(FieldInfo field)
    {
        string name = field.Name.StartsWith("m_", StringComparison.Ordinal) ? field.Name[2..] : field.Name.TrimStart('_');
        // PathTarget becomes pathTarget. A name wholly in capitals is lowered as a whole, or ID
        // would become iD.
        return name.All(char.IsUpper) ? name.ToLowerInvariant() : char.ToLowerInvariant(name[0]) + name[1..];
    }

    /// <summary>
    /// Anchored at the start, so the same words later in a class name remain.
    /// </summary>
    [GeneratedRegex("^Guide(Statement|Execution|Trigger|Task)")]
    private static partial Regex FirstWords();
}
