using Zentor.Engine;

namespace Zentor.Game.Ui;

public static class AnimatorExtensions
{
    /// <summary>
    /// Plays one of an object's timelines and waits until it ends or another one replaces it. A timeline that has already played to its end
    /// isn't played again.
    /// </summary>
    /// <param name="deactiveOnFinished">True to show the object only while the timeline plays.</param>
    public static async Task PlayAsync(this NamedTimelines animator, string stat, bool deactiveOnFinished)
    {
        if (deactiveOnFinished)
            animator.Object.SetActive(true);
        if (animator.Current != stat)
            animator.Play(stat);
        await Wait.Until(() => animator.Current != stat || animator.IsOver, animator.Destroyed);
        if (deactiveOnFinished)
            animator.Object.SetActive(false);
    }
}
