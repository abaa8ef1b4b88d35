namespace Zentor.Battle;

public struct ZEntityInfo
{
    /// <summary>When the last path ended.</summary>
    public Fixed LastTimelineStopped;
}
