namespace Zentor.Game.Services;

public enum AwaiterStatus
{
    Pending = 0,
    Succeeded = 1,
    Faulted = 2,
    Canceled = 3,
}

public static class IAsyncOperationExtensions
{
    /// <summary>Status of the operation. It is never cancelled itself; only an awaiter can give up.</summary>
    public static AwaiterStatus GetStatus(this IAsyncOperation op) =>
        !op.isDone ? AwaiterStatus.Pending : op.error != null ? AwaiterStatus.Faulted : AwaiterStatus.Succeeded;
}
