using System.Diagnostics.CodeAnalysis;

namespace Zentor.Engine;

/// <summary>A node of the scene tree: a name, a place, children in drawing order, and components that give it its behaviour.</summary>
public sealed class SceneObject : ILifetime
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private bool _activeSelf = true;
    private bool _asleep;
    private bool _destroyRequested;

    private SceneObject(string name, bool ui)
    {
        Name = name;
        Transform = ui ? new RectTransform(this) : new Transform(this);
    }

    public string Name { get; set; }

    public Transform Transform { get; }

    /// <summary>The place of an object of the interface. Asking an object of the 3D world for it is a mistake.</summary>
    public RectTransform Rect => Transform as RectTransform ?? throw new InvalidOperationException($"{Path} has no rectangle");

    public SceneObject? Parent { get; private set; }

    /// <summary>The first child is drawn first, behind the others.</summary>
    public IReadOnlyList<SceneObject> Children => _children;

    /// <summary>In the order in which they were added.</summary>
    public IReadOnlyList<Component> Components => _components;

    /// <summary>The scene that takes the object along when it is unloaded.</summary>
    public Scene Scene { get; private set; } = null!;

    public bool IsDestroyed { get; private set; }

    /// <summary>The object's own switch; it is alive only while its parents are active too.</summary>
    public bool ActiveSelf => _activeSelf;

    public bool ActiveInHierarchy { get; private set; }

    /// <summary>Cameras choose what they see by layer.</summary>
    public int Layer { get; set; }

    /// <summary>How many of its components lay out the object or its children.</summary>
    internal int LayoutParts { get; set; }

    internal bool LayoutDirty { get; set; }

    /// <summary>Which copy of a template it belongs to, and its place there.</summary>
    internal (TemplateInstance Instance, int Index)? Origin { get; set; }

    /// <summary>Names from the root down, for messages.</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>An object of the 3D world. Without a parent it lands in the active scene.</summary>
    public static SceneObject Create(string name, SceneObject? parent = null) => new SceneObject(name, ui: false).Enter(parent);

    /// <summary>An object with a rectangle.</summary>
    public static SceneObject CreateUi(string name, SceneObject? parent = null) => new SceneObject(name, ui: true).Enter(parent);

    internal static SceneObject Create(string name, bool ui, SceneObject? parent) => new SceneObject(name, ui).Enter(parent);

    /// <summary>
    /// A new object, with all below it, as the template made this one. References that lead out of it lead to the same
    /// objects. Inactive objects stand in many templates only to be copied: fill the copy, then activate it.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null)
    {
        if (Origin is not var (instance, index))
            throw new InvalidOperationException($"{Path} wasn't made by a template and can't be copied");
        SceneObject copy = instance.Plan.Make(index, parent ?? Parent, instance);
        copy.Wake();
        return copy;
    }

    /// <summary>
    /// An object whose whole tree sleeps until <see cref="Wake"/>: components can be added and their fields filled
    /// before the first created step runs.
    /// </summary>
    public static SceneObject CreateAsleep(string name, bool ui, SceneObject? parent = null) =>
        new SceneObject(name, ui) { _asleep = true }.Enter(parent);

    public void Wake()
    {
        _asleep = false;
        Refresh();
    }

    public void SetActive(bool active)
    {
        if (_activeSelf == active || IsDestroyed)
            return;
        _activeSelf = active;
        Refresh();
        UILayout.Mark(this);
    }

    public void SetLayerOfAll(int layer)
    {
        Layer = layer;
        foreach (SceneObject child in _children)
            child.SetLayerOfAll(layer);
    }

    /// <summary>Moves the object under another parent, or to the top of the active scene; it becomes the last child.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlace = false)
    {
        for (SceneObject? above = parent; above != null; above = above.Parent)
            if (above == this)
                throw new InvalidOperationException($"{Path} cannot become a child of its own descendant {parent!.Name}");

        System.Numerics.Matrix4x4 place = keepWorldPlace ? Transform.LocalToWorld : default;
        Leave();
        Enter(parent);
        if (keepWorldPlace)
            Transform.SetWorld(place);
    }

    /// <summary>Place among the siblings; an index past the end means last.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            List<SceneObject> siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            UILayout.Mark(this);
            UiChanges.Mark(this);
        }
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>On an active object the created and enabled steps have run when this returns.</summary>
    public Component Add(Component component)
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"{Name} is destroyed");
        _components.Add(component);
        component.Attach(this);
        if (ActiveInHierarchy)
            component.FollowSwitches();
        return component;
    }

    /// <summary>The first component of that type, which may be an interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component component in _components)
            if (component is T found)
                return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public T? GetInParents<T>() where T : class
    {
        for (SceneObject? at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first one on this object or below it, in tree order.</summary>
    public T? GetBelow<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (SceneObject child in _children)
            if (child.GetBelow<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    /// <summary>All on this object and below it, in tree order.</summary>
    public void CollectBelow<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return;
        foreach (Component component in _components)
            if (component is T match)
                found.Add(match);
        foreach (SceneObject child in _children)
            child.CollectBelow(found, includeInactive);
    }

    public List<T> AllBelow<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        CollectBelow(found, includeInactive);
        return found;
    }

    /// <summary>A descendant by its path ("Frame/Title"), inactive ones included.</summary>
    public SceneObject? Find(string path)
    {
        SceneObject? at = this;
        foreach (string name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            if ((at = at._children.Find(child => child.Name == name)) == null)
                return null;
        return at;
    }

    /// <summary>Destroys the object and all below it at the end of this frame, or after some seconds of game time.</summary>
    public void Destroy(float delay = 0)
    {
        if (_destroyRequested && delay <= 0 || IsDestroyed)
            return;
        if (delay <= 0)
            _destroyRequested = true;
        GameLoop.DestroyLater(this, delay);
    }

    public void DestroyNow()
    {
        if (IsDestroyed)
            return;
        _activeSelf = false;
        Refresh();
        Leave();
        EndAll();
    }

    public override string ToString() => Name;

    internal void Remove(Component component) => _components.Remove(component);

    private List<SceneObject> Siblings => Parent?._children ?? Scene.RootList;

    private SceneObject Enter(SceneObject? parent)
    {
        if (parent is { IsDestroyed: true })
            throw new InvalidOperationException($"{parent.Name} is destroyed and takes no children");
        Parent = parent;
        SetScene(parent?.Scene ?? Scenes.Active);
        Siblings.Add(this);
        Transform.ParentChanged();
        UiChanges.Mark(this);
        Refresh();
        UILayout.Mark(this);
        return this;
    }

    /// <summary>
    /// Removes the object from its parent's list. It isn't disabled, so it stays enabled if its next parent is active, too.
    /// </summary>
    private void Leave()
    {
        UILayout.Mark(this);
        Siblings.Remove(this);
        Parent = null;
        UiChanges.Mark(this);
    }

    internal void MoveTo(Scene scene)
    {
        Siblings.Remove(this);
        Parent = null;
        SetScene(scene);
        scene.RootList.Add(this);
        Transform.ParentChanged();
        Refresh();
    }

    private void SetScene(Scene scene)
    {
        Scene = scene;
        foreach (SceneObject child in _children)
            child.SetScene(scene);
    }

    /// <summary>
    /// Updates which objects below are active. All flags change first, so that a created step sees its whole tree active.
    /// </summary>
    private void Refresh()
    {
        bool active = _activeSelf && !_asleep && !IsDestroyed && (Parent?.ActiveInHierarchy ?? true);
        if (active == ActiveInHierarchy)
            return;
        UiChanges.Mark(this);
        SetFlags(active);
        Notify(active);
    }

    private void SetFlags(bool active)
    {
        ActiveInHierarchy = active;
        foreach (SceneObject child in _children)
            if (child._activeSelf && !child._asleep)
                child.SetFlags(active);
    }

    [SuppressMessage("ReSharper", "ForCanBeConvertedToForeach", Justification = "steps may add and remove")]
    private void Notify(bool active)
    {
        for (int i = 0; i < _components.Count && ActiveInHierarchy == active; i++)
            _components[i].FollowSwitches();
        for (int i = 0; i < _children.Count && ActiveInHierarchy == active; i++)
            if (_children[i].ActiveInHierarchy == active)
                _children[i].Notify(active);
    }

    private void EndAll()
    {
        IsDestroyed = true;
        for (int i = _children.Count - 1; i >= 0 && i < _children.Count; i--)
            _children[i].EndAll();
        for (int i = _components.Count - 1; i >= 0 && i < _components.Count; i--)
            _components[i].End();
        _children.Clear();
        _components.Clear();
    }
}
