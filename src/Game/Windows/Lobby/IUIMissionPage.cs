using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Base of the parts of the Mission page, of which one is shown at a time.</summary>
public class IUIMissionPage : Component
{
    /// <summary>Called each time the part is shown.</summary>
    public virtual void RefreshPage() { }
}
