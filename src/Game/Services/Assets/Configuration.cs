namespace Zentor.Game.Services;

/// <summary>Finds the one configuration of a class: the built-in asset that is named like it.</summary>
public static class Configuration
{
    public static T? ResolveConfiguration<T>() where T : class => BuiltInResources.Load<T>(typeof(T).Name);
}
