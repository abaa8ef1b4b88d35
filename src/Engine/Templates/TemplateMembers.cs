using System.Collections.Concurrent;
using System.Reflection;

namespace Zentor.Engine;

/// <summary>A field or property that templates fill.</summary>
/// <param name="order">Fields are filled in the order of their declaration, bases first: bounds before the value within them.</param>
internal sealed class TemplateMember(MemberInfo member, int order)
{
    private readonly FieldInfo? _field = member as FieldInfo;
    private readonly PropertyInfo? _property = member as PropertyInfo;

    public string Name { get; } = member.Name;

    public int Order { get; } = order;

    public Type Type { get; } = (member as FieldInfo)?.FieldType ?? ((PropertyInfo)member).PropertyType;

    public bool IsEvent => Type.IsAssignableTo(typeof(TemplateEventBase));

    /// <summary>The template must set it: a reference declared "= null!", without a default.</summary>
    public bool MustBeSet { get; } = MustSet(member);

    public object? Get(object owner) => _field != null ? _field.GetValue(owner) : _property!.GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (_field != null)
            _field.SetValue(owner, value);
        else
            _property!.SetValue(owner, value);
    }

    private static bool MustSet(MemberInfo member)
    {
        if (member.GetCustomAttribute<FromTemplateAttribute>() is not { Optional: false })
            return false;
        var context = new NullabilityInfoContext();
        (Type type, NullabilityState state) = member is FieldInfo field
            ? (field.FieldType, context.Create(field).ReadState)
            : (((PropertyInfo)member).PropertyType, context.Create((PropertyInfo)member).ReadState);
        return !type.IsValueType && type != typeof(string)
            && !type.IsAssignableTo(typeof(TemplateEventBase)) && state == NullabilityState.NotNull;
    }
}

/// <summary>
/// The members of a class that templates can set: marked ones, private ones too, and public properties that can be set;
/// those of its bases included.
/// </summary>
internal sealed class TemplateMembers
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, TemplateMembers> _all = new();

    /// <summary>Templates reach a label's text only through ids and samples.</summary>
    public static readonly TemplateMember TextOfLabel = new(typeof(UIText).GetProperty(nameof(UIText.Text))!, 0);

    public static readonly TemplateMember TextIDOfLabel = new(typeof(UIText).GetProperty(nameof(UIText.TextID))!, 0);

    private readonly Dictionary<string, TemplateMember> _members = [];
    private readonly Dictionary<string, MethodInfo> _methods = [];

    private TemplateMembers(Type type)
    {
        // A plain record inside a component needs no marks: all of it comes from the template.
        bool marked = type.IsAssignableTo(typeof(Component));
        int depth = 0;
        for (Type? at = type; at != null && at != typeof(object); at = at.BaseType)
        {
            int order = depth-- * 1000;
            foreach (MemberInfo member in at.GetMembers(Declared))
            {
                if (member is MethodInfo method)
                {
                    if (method.GetCustomAttribute<BoundInTemplateAttribute>() != null)
                        _methods.TryAdd(method.Name, method);
                }
                else if (member is FieldInfo or PropertyInfo
                    && (member.GetCustomAttribute<FromTemplateAttribute>() != null || IsOpen(member, marked)))
                {
                    _members.TryAdd(member.Name, new TemplateMember(member, order++));
                }
            }
        }
    }

    public IEnumerable<TemplateMember> Members => _members.Values;

    public static TemplateMembers Of(Type type) => _all.GetOrAdd(type, type => new TemplateMembers(type));

    /// <summary>By its own name; a property also with a small first letter, as templates write it.</summary>
    public TemplateMember? Find(string name) =>
        _members.GetValueOrDefault(name)
        ?? (char.IsLower(name[0]) ? _members.GetValueOrDefault(char.ToUpperInvariant(name[0]) + name[1..]) : null);

    public MethodInfo? FindMethod(string name) => _methods.GetValueOrDefault(name);

    private static bool IsOpen(MemberInfo member, bool marked) => member switch
    {
        FieldInfo field => !marked && !field.Name.StartsWith('<') && !field.IsInitOnly,
        PropertyInfo property => property.GetIndexParameters().Length == 0
            && (property.SetMethod?.IsPublic == true
                || property.PropertyType.IsAssignableTo(typeof(TemplateEventBase)) && property.GetMethod?.IsPublic == true),
        _ => false,
    };
}
