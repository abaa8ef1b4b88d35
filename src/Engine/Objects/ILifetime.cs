using System.Diagnostics.CodeAnalysis;

namespace Zentor.Engine;

/// <summary>Something that can be destroyed while others still hold a reference to it.</summary>
public interface ILifetime
{
    bool IsDestroyed { get; }
}

public static class LifetimeExtensions
{
    /// <summary>The one question to ask of a kept reference: false for null and for what was destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this ILifetime? thing) => thing is { IsDestroyed: false };

    /// <summary>The thing itself, or null when it was destroyed: <c>target.OrNone()?.Hide()</c>.</summary>
    public static T? OrNone<T>(this T? thing) where T : class, ILifetime => thing is { IsDestroyed: false } ? thing : null;
}
