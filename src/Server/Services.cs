using System.Reflection;

namespace Zentor.Server;

/// <summary>
/// Holds one object of each rule and store that handlers use. They are created when a constructor first names them, so a new rule
/// or handler needs no registration.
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

    /// <summary>One object of each class that implements this interface, with any type arguments.</summary>
    public IEnumerable<object> All(Type kind) =>
        from type in typeof(Services).Assembly.GetTypes()
        where !type.IsAbstract && !type.ContainsGenericParameters
            && type.GetInterfaces().Any(face => (face.IsGenericType ? face.GetGenericTypeDefinition() : face) == kind)
        select Get(type);

    private object Get(Type type)
    {
        if (_made.TryGetValue(type, out object? found))
            return found;
        ConstructorInfo constructor = type.GetConstructors().Single();
        return _made[type] = constructor.Invoke([.. constructor.GetParameters().Select(parameter => Get(parameter.ParameterType))]);
    }
}
