using Zentor.Engine;

namespace Zentor.Game.Ui;

public static class AnimatorExtensions
{
    /// <summary>Plays one of an object's timelines and ends with it, or when another one takes its place. One that has run already isn't played again.</summary>
    /// <param name="deactiveOnFinished">Shows the object for the timeline alone.</param>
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
