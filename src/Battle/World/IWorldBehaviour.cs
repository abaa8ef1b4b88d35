namespace Zentor.Battle;

/// <summary>Implemented by the picture. The battle calls it in the middle of a frame.</summary>
public interface IWorldBehaviour
{
    /// <summary>Makes the visual of an asset; null if the entity has none.</summary>
    /// <param name="phases">Bits of <see cref="ZEntityPhases"/>.</param>
    IEntityBehaviour? NewBehaviour(string asset, int phases);

    /// <summary>The entity has joined the world.</summary>
    void OnEntityAdded(ZEntity entity);

    /// <summary>The entity has got its visual; it may join the world later.</summary>
    void OnEntityEvent(ZEntity entity, ZEntityEventKind kind);

    void OnEvent(ZWorldEvents e);

    /// <summary>Runs the action after this update's frames, of which the one in progress is then the last.</summary>
    void PostAction(Action<IWorldBehaviour> action);

    void StartQTE(Design.QTEType data, IEntityBehaviour? receiver, IEntityBehaviour? caster);

    void StartDialogue(string assetName);
}
