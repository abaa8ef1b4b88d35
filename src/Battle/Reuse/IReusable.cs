namespace Zentor.Battle;

/// <inheritdoc cref="Reused{T}"/>
public interface IReusable
{
    /// <summary>Resets all fields to their first values. A field left out would carry over into later battles.</summary>
    void Renew();
}
