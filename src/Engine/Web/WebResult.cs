namespace Zentor.Engine;

public enum WebResult
{
    InProgress,
    Success,

    /// <summary>No answer, or one that broke off or took too long.</summary>
    NetworkError,

    /// <summary>An answer with a status from 400 on.</summary>
    HttpError,

    /// <summary>Whoever took the body refused more of it.</summary>
    Stopped,
}
