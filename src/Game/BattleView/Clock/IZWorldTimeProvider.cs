namespace Zentor.Game.BattleView;

public interface IZWorldTimeProvider
{
    /// <summary>Turns seconds of the battle into seconds for timelines that follow the ground's speed.</summary>
    float NextDelta(float deltaTime);
}
