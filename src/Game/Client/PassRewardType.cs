namespace Zentor.Game.Client;

/// <summary>The two tracks of a pass.</summary>
public enum PassRewardType
{
    Free = 0,
    Pass = 1,
}
