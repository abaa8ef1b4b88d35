using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>One of the parts that the Mission page shows in turn.</summary>
public class IUIMissionPage : Component
{
    /// <summary>Called each time it is shown.</summary>
    public virtual void RefreshPage() { }
}
