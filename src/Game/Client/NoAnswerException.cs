namespace Zentor.Game.Client;

/// <summary>A question asked within <see cref="ZClient.Quietly"/> got no answer. Nobody has been told, and nothing was tried again.</summary>
public sealed class NoAnswerException(string question, Exception? cause = null) : Exception($"no answer to {question}: {cause?.Message}", cause);
