using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>A component that has an order of its own for coming up, and therefore closes the engine's start step.</summary>
public abstract class ISealedBehaviourBase : Component
{
    protected sealed override void OnStart() { }
}
