namespace Zentor.Battle;

/// <summary>The visual of one entity, as far as the battle knows it.</summary>
public interface IEntityBehaviour
{
    /// <summary>Set by the world.</summary>
    ZEntity? Entity { get; set; }

    /// <summary>False once the scene has destroyed the visual.</summary>
    bool IsAlive { get; }

    void SetVisible(bool visible);

    /// <summary>Takes over the entity's place in the battle.</summary>
    void UpdateTransform();

    void OnEvent(IWorldBehaviour world, ZEntityEventKind kind);

    /// <summary>Attaches the visuals of the units that the entity carries.</summary>
    void JoinCarries();
}
