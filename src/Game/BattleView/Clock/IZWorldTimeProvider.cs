namespace Zentor.Game.BattleView;

public interface IZWorldTimeProvider
{
    /// <summary>Turns seconds of the battle into those of whatever follows the ground.</summary>
    float NextDelta(float deltaTime);
}
