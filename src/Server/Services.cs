using System.Reflection;

namespace Zentor.Server;

/// <summary>
/// The rules and stores that handlers work with, one object of each class. A constructor names what it needs, and that is
/// made when it is first asked for: whoever adds a rule or a handler adds a file and touches no list.
/// </summary>
internal sealed class Services
{
    private readonly Dictionary<Type, object> _made = [];

    public Services(params object[] given)
    {
        foreach (object service in given)
            _made.Add(service.GetType(), service);
    }

    public T Get<T>() => (T)Get(typeof(T));

    /// <summary>One object of each class that implements this interface, whatever its type arguments.</summary>
    public IEnumerable<object> All(Type kind) =>
        from type in typeof(Services).Assembly.GetTypes()
        where !type.IsAbstract && !type.ContainsGenericParameters && type.GetInterfaces().Any(face => (face.IsGenericType ? face.GetGenericTypeDefinition() : face) == kind)
        select Get(type);

    private object Get(Type type)
    {
        if (_made.TryGetValue(type, out object? found))
            return found;
        ConstructorInfo constructor = type.GetConstructors().Single();
        return _made[type] = constructor.Invoke([.. constructor.GetParameters().Select(parameter => Get(parameter.ParameterType))]);
    }
}
