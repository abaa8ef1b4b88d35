namespace Zentor.Battle;

/// <summary>What the battle asks of its picture. Called from inside a frame.</summary>
public interface IWorldBehaviour
{
    /// <summary>A visual for the asset, or none if the entity has nothing to show.</summary>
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
