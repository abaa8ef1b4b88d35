using System.Globalization;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.BattleView;

/// <summary>The panel after a lost battle.</summary>
public sealed class UIDefeat : Component
{
    public sealed class Lockable
    {
        /// <summary>Row of the sheet SystemUnlock that must be open for this button.</summary>
        public long UnlockID = 0;

        public SceneObject UnlockGo = null!;
    }

    private const long WayFlown = 810005221, BossBeaten = 810005232;

    /// <summary>Buttons that lead to the ways to get stronger. Hidden until these are unlocked.</summary>
    [FromTemplate] private readonly SceneObject NonTrainingRoot = null!;

    [FromTemplate] private readonly List<Lockable> Jumps = [];

    [FromTemplate] private readonly RectTransform _box = null!;
    [FromTemplate] private readonly float _heightWithoutWay = 0;
    [FromTemplate] private readonly SceneObject _way = null!;
    [FromTemplate] private readonly UIText _wayText = null!;
    [FromTemplate] private readonly UIImage _wayFlown = null!;

    /// <param name="way">Share of the way that was flown; null in a race.</param>
    /// <param name="boss">Share of the hit points that the boss had lost; null when it hadn't come yet.</param>
    public void Show(float? way, float? boss)
    {
        _way.SetActive(way != null);
        if (way == null)
            _box.Height = _heightWithoutWay;
        // The last enemies wait at the end of the way: who falls to them hasn't arrived.
        float done = boss ?? Math.Min(way ?? 0, 0.99f);
        _wayFlown.FillAmount = done;
        _wayText.Text = string.Format(CultureInfo.CurrentCulture, Texts.Get(boss != null ? BossBeaten : WayFlown), (int)(done * 100));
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

    /// <summary>For a race, whose result follows. Like the banner after a win it stays until that has covered it.</summary>
    public void Hide() => Tween.After(UIVictory.ResultAppears, () => Object.SetActive(false), this).Unscaled();
}
