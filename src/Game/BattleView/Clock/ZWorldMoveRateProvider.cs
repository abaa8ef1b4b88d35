using Zentor.Battle;

namespace Zentor.Game.BattleView;

/// <summary>Runs as fast as the stage scrolls, but never slower than the battle's clock.</summary>
public sealed class ZWorldMoveRateProvider(ZMileageController mileage) : IZWorldTimeProvider
{
    private readonly ZMileageController m_Mileage = mileage;

    public float NextDelta(float deltaTime) => MathF.Max(1, m_Mileage.BuffedMoveRate) * deltaTime;
}
