using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The display over the battle: what the scene tells it.</summary>
public sealed class ZBattleUIBehaviour : Component
{
    public Task PreloadAsync(ZWorldConfig cfg) => Task.CompletedTask;

    public void Apply(ZWorldConfig cfg) { }

    public void StartGame() { }

    public void AssignScore(int score) { }

    public void AssignHP(ZEntity entity, ZBattleHPLinkType type) { }

    public void UpdateHP(ZBattleHPLinkType type) { }

    public void OnWillBossFight() { }

    public void ShowBossUIEffect(bool shown) { }

    public void OnBossFight() { }

    public void OnBossDefeat() { }

    public void ShowAreaCleared() { }

    public void ShowReactiveEffect(ZEntity entity) { }

    public void OnPlayerClicked() { }
}
