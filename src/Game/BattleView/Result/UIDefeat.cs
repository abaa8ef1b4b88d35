using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The panel over a battle that was lost.</summary>
public sealed class UIDefeat : Component
{
    /// <summary>What the player hears of only after the first flights.</summary>
    [FromTemplate] private readonly SceneObject NonTrainingRoot = null!;

    public void Show()
    {
        NonTrainingRoot.SetActive(false);
        Object.SetActive(true);
    }
}
