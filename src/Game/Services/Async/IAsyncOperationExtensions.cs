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
    /// <summary>An operation by itself is never cancelled; only whoever awaits it gives up.</summary>
    public static AwaiterStatus GetStatus(this IAsyncOperation op) =>
        !op.isDone ? AwaiterStatus.Pending : op.error != null ? AwaiterStatus.Faulted : AwaiterStatus.Succeeded;
}
