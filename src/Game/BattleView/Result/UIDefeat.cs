using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.BattleView;

/// <summary>The panel over a battle that was lost.</summary>
public sealed class UIDefeat : Component
{
    public sealed class Lockable
    {
        /// <summary>A row of the sheet SystemUnlock.</summary>
        public long UnlockID = 0;

        public SceneObject UnlockGo = null!;
    }

    /// <summary>The ways to get stronger; not there while there is none.</summary>
    [FromTemplate] private readonly SceneObject NonTrainingRoot = null!;

    [FromTemplate] private readonly List<Lockable> Jumps = [];

    public void Show()
    {
        bool any = false;
        if (GameTools.IsGuideFinished())
        {
            foreach (Lockable jump in Jumps)
            {
                bool open = ZUtility.IsSystemUnlocked(jump.UnlockID);
                jump.UnlockGo.SetActive(open);
                any |= open;
            }
        }

        NonTrainingRoot.SetActive(any);
        Object.SetActive(true);
    }
}
