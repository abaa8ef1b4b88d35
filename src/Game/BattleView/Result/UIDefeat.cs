using System.Globalization;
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

    private const long WayFlown = 810005221;

    /// <summary>The ways to get stronger; not there while there is none.</summary>
    [FromTemplate] private readonly SceneObject NonTrainingRoot = null!;

    [FromTemplate] private readonly List<Lockable> Jumps = [];

    [FromTemplate] private readonly SceneObject _way = null!;
    [FromTemplate] private readonly UIText _wayText = null!;
    [FromTemplate] private readonly UIImage _wayFlown = null!;

    /// <param name="way">The share of the way that was flown; null where nobody is on the way to anything.</param>
    public void Show(float? way)
    {
        _way.SetActive(way != null);
        _wayFlown.FillAmount = way ?? 0;
        _wayText.Text = string.Format(CultureInfo.CurrentCulture, Texts.Get(WayFlown), (int)((way ?? 0) * 100));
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
