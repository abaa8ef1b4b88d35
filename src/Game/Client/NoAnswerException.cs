namespace Zentor.Game.Client;

/// <summary>
/// A request within <see cref="ZClient.Quietly"/> got no answer, or was refused. The player wasn't told, and nothing was tried again.
/// </summary>
public sealed class NoAnswerException(string question, Exception? cause = null)
    : Exception($"no answer to {question}: {cause?.Message}", cause);
