namespace Zentor.Game.Platform;

/// <summary>A running request to sign in or out. Await <see cref="Task"/>, or check <see cref="finished"/> in each frame.</summary>
public sealed class WaitSocialAuth(AuthType authType, bool logoutActive)
{
    private readonly TaskCompletionSource<bool> _source = new();

    public AuthType authType { get; } = authType;

    /// <summary>True when another signed-in account may be signed out first.</summary>
    public bool logoutActive { get; } = logoutActive;

    /// <summary>Whether it has succeeded; null while it runs.</summary>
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
