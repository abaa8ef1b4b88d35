using Zentor.Core;

namespace Zentor.Engine;

/// <summary>
/// Objects written down as text: a window, a page, a cell, a thing in the world. Read once, then copied without looking at
/// the text again.
/// </summary>
/// <param name="path">As code and other templates ask for it: "window/UIHelmetChangingWindow".</param>
/// <param name="file">As error messages name it.</param>
public sealed class Template(string path, string xml, string? file = null)
{
    private readonly Lock _lock = new();
    private TemplatePlan? _plan;
    private volatile List<string>? _faults; // set last: once it isn't null, the plan is ready for other threads
    private bool _toldFaults;

    public string Path { get; } = path;

    /// <summary>Whether texts and images show their sample values; set by tools that draw a template alone.</summary>
    public static bool ShowsSamples { get; set; }

    /// <summary>All errors in it, each as "file(line): what". Nested templates are checked as parts of this one.</summary>
    public IReadOnlyList<string> Faults
    {
        get
        {
            Prepare();
            return _faults!;
        }
    }

    internal string File { get; } = file ?? path + ".xml";

    internal string Xml { get; } = xml;

    /// <summary>Reads the text now, on any thread. Otherwise the first copy has to wait for it.</summary>
    public void Prepare()
    {
        if (_faults != null)
            return;
        lock (_lock)
        {
            if (_faults != null)
                return;
            var faults = new List<string>();
            _plan = new TemplateCompiler(faults).Compile(this);
            _faults = faults;
        }
    }

    /// <summary>Prepares this template and those that its fields name, so that later copies needn't read any text.</summary>
    internal void PrepareWithNamed()
    {
        if (_faults != null)
            return;
        Prepare();
        foreach (PlanStep step in _plan?.Steps ?? [])
            if (step.Value is ConstantValue { Value: Template named })
                named.PrepareWithNamed();
    }

    /// <summary>The class of the root's first component.</summary>
    public Type? RootType => Plan.Nodes[0].Components.FirstOrDefault()?.Type;

    /// <summary>True when the root has a component of that type, whichever comes first.</summary>
    public bool Has<T>() => Array.Exists(Plan.Nodes[0].Components, component => typeof(T).IsAssignableFrom(component.Type));

    /// <summary>Makes the objects. All their fields are set before the first created step runs.</summary>
    public SceneObject Instantiate(SceneObject? parent = null)
    {
        SceneObject root = InstantiateAsleep(parent);
        root.Wake();
        return root;
    }

    /// <summary>Makes a copy and gives the first component of that type on its root.</summary>
    public T Instantiate<T>(SceneObject? parent = null) where T : class =>
        Instantiate(parent).Get<T>() ?? throw new InvalidOperationException($"the root of {Path} has no {typeof(T).Name}");

    /// <summary>
    /// Makes a copy whose components don't run before
    /// <see cref="SceneObject.Wake"/>, so that fields can be changed or read first.
    /// </summary>
    public SceneObject InstantiateAsleep(SceneObject? parent = null) => Plan.Make(0, parent, null);

    private TemplatePlan Plan
    {
        get
        {
            Prepare();
            if (!_toldFaults)
            {
                _toldFaults = true;
                foreach (string fault in _faults!)
                    Log.Error(fault);
            }

            return _plan ?? throw new InvalidDataException($"{Path} can't be read: {_faults!.FirstOrDefault()}");
        }
    }
}

internal sealed class TemplateReader : IAssetReader
{
    public string Kind => "templates";

    public Type Type => typeof(Template);

    public object Read(AssetData data) => new Template(data.Path, System.Text.Encoding.UTF8.GetString(data.Bytes));
}
