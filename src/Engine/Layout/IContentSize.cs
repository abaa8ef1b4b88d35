namespace Zentor.Engine;

/// <summary>A component that knows how much room its content wants, for <see cref="SizeFitter"/>.</summary>
public interface IContentSize
{
    float ContentWidth { get; }

    /// <summary>At the present width.</summary>
    float ContentHeight { get; }
}
