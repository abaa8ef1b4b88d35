using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>A picture that is filled up to the progress.</summary>
public sealed class ZProgressBehaviour : Component
{
    [FromTemplate] private readonly UIImage m_Progress = null!;

    /// <param name="progress">From 0 to 1.</param>
    public void Assign(float progress) => m_Progress.FillAmount = progress;
}
