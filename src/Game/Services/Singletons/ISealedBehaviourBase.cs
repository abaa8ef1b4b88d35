using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Base of components with their own start order. It seals the engine's start step, so that derived classes can't use that by mistake.
/// </summary>
public abstract class ISealedBehaviourBase : Component
{
    protected sealed override void OnStart() { }
}
