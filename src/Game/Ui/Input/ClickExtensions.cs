using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Click handlers for buttons that send a request, where a second tap would pay twice.</summary>
public static class ClickExtensions
{
    /// <summary>Adds a handler that ignores clicks while the task of the previous one still runs.</summary>
    public static void AddOnce(this TemplateEvent click, Func<Task> call)
    {
        Task running = Task.CompletedTask;
        click.Add(() => running.IsCompleted ? running = call() : Task.CompletedTask);
    }
}
