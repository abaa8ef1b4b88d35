namespace Zentor.Battle;

/// <inheritdoc cref="Reused{T}"/>
public interface IReusable
{
    /// <summary>Back to what it was when it was made. A field that keeps its value would tie a battle to the ones before.</summary>
    void Renew();
}
