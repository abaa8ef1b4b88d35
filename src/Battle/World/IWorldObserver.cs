namespace Zentor.Battle;

/// <summary>Looks at a battle frame by frame, however many frames an update runs.</summary>
public interface IWorldObserver
{
    /// <summary>The clock has moved on, nothing else has happened. The only place for input: the steered aircraft's position and the answer to a question.</summary>
    void OnFrameBegins(ZWorld world);

    void OnFrameEnds(ZWorld world);
}
