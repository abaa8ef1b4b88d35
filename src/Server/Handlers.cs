using System.Reflection;

namespace Zentor.Server;

/// <summary>Makes one object of each class that handles a request. What their constructors ask for is found by type.</summary>
internal static class Handlers
{
    public static IEnumerable<object> Make(Type kind, params object[] services) =>
        from type in typeof(Handlers).Assembly.GetTypes()
        where !type.IsAbstract && !type.ContainsGenericParameters && type.GetInterfaces().Any(face => (face.IsGenericType ? face.GetGenericTypeDefinition() : face) == kind)
        select Create(type, services);

    private static object Create(Type type, object[] services)
    {
        ConstructorInfo constructor = type.GetConstructors().Single();
        return constructor.Invoke([.. constructor.GetParameters().Select(parameter =>
            services.FirstOrDefault(parameter.ParameterType.IsInstanceOfType) ?? throw new ArgumentException($"{type.Name} wants a {parameter.ParameterType.Name}"))]);
    }
}
