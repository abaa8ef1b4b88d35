namespace Zentor.Game.Services;

/// <summary>Loads the one configuration of a class: the built-in asset of the same name.</summary>
public static class Configuration
{
    public static T? ResolveConfiguration<T>() where T : class => BuiltInResources.Load<T>(typeof(T).Name);
}
