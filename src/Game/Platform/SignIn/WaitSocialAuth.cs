namespace Zentor.Game.Platform;

/// <summary>A request to sign in or out that is under way. Await <see cref="Task"/>, or look at <see cref="finished"/> each frame.</summary>
public sealed class WaitSocialAuth(AuthType authType, bool logoutActive)
{
    private readonly TaskCompletionSource<bool> _source = new();

    public AuthType authType { get; } = authType;

    /// <summary>Whether another account that is signed in may be signed out for it.</summary>
    public bool logoutActive { get; } = logoutActive;

    /// <summary>Null while it runs.</summary>
    public bool? result { get; private set; }

    public bool finished { get; private set; }

    public Task<bool> Task => _source.Task;

    internal void Finish(bool succeeded)
    {
        result = succeeded;
        finished = true;
        _source.TrySetResult(succeeded);
    }
}
