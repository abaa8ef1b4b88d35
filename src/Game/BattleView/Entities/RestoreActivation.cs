/*
 * Pairs a scene object with an active state, as plain data.
 */
using Zentor.Engine;

namespace Zentor.Game.BattleView;

public sealed class RestoreActivation
{
    public SceneObject Target = null!;
    public bool IsActive;
}
