namespace Zentor.Battle;

/// <summary>A flight of the race, followed frame by frame.</summary>
public interface IReplayAccessor : IDisposable
{
    ZReplay Target { get; }

    /// <param name="key">One of <see cref="ZReplay.ValueKeys"/>.</param>
    int GetValue(int key);

    void NextFrame();
}
