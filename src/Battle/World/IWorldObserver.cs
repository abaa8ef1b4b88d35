namespace Zentor.Battle;

/// <summary>Looks at a battle frame by frame, however many frames an update runs.</summary>
public interface IWorldObserver
{
    /// <summary>
    /// Called when the clock has moved on, before the frame does anything else. Set the input here: the steered aircraft's
    /// position and the answer to a question.
    /// </summary>
    void OnFrameBegins(ZWorld world);

    void OnFrameEnds(ZWorld world);
}
