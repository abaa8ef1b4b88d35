namespace Zentor.Engine;

public enum WebResult
{
    InProgress,
    Success,

    /// <summary>No answer, or one that broke off or took too long.</summary>
    NetworkError,

    /// <summary>An answer with a status from 400 on.</summary>
    HttpError,

    /// <summary>The <see cref="DownloadHandler"/> refused more of the body.</summary>
    Stopped,
}
