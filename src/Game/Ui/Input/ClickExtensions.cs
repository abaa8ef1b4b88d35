using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>For buttons that send something: a second tap would pay twice.</summary>
public static class ClickExtensions
{
    /// <summary>Clicks count only while the task of the one before isn't running any more.</summary>
    public static void AddOnce(this TemplateEvent click, Func<Task> call)
    {
        Task running = Task.CompletedTask;
        click.Add(() => running.IsCompleted ? running = call() : Task.CompletedTask);
    }
}
