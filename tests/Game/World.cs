namespace Zentor.Game.Tests;

/// <summary>A loop with an empty scene and the update manager. Notes every error that is logged.</summary>
public sealed class World : IDisposable
{
    private readonly GameLoop _loop = new();

    public World()
    {
        Log.Written += Listen;
        Services = SceneObject.Create("services");
        Services.Add<UpdateManager>();
    }

    public SceneObject Services { get; }

    public List<string> Errors { get; } = [];

    public void Step(int frames = 1, double seconds = 0.1)
    {
        for (; frames > 0; frames--)
            _loop.Step(seconds);
    }

    public void Dispose()
    {
        _loop.Dispose();
        Log.Written -= Listen;
    }

    private void Listen(LogLevel level, string text)
    {
        if (level == LogLevel.Error)
            Errors.Add(text);
    }
}
