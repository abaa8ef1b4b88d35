namespace Zentor.Battle;

/// <summary>Gives out the wingmen of a team one after the other.</summary>
public struct WingmanSet
{
    public int NextIndex;
    public AircraftInfo[] WingmanInfo;

    public bool TryNext(out AircraftInfo info)
    {
        bool any = NextIndex < WingmanInfo.Length;
        info = any ? WingmanInfo[NextIndex++] : default;
        return any;
    }
}
