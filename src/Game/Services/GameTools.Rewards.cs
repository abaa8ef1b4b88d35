using Zentor.Networking;

namespace Zentor.Game.Services;

public static partial class GameTools
{
    /// <param name="category">That of the object which was given.</param>
    public static RType ParseRewardType(string category) => category switch
    {
        "Wingman" => RType.Wingman,
        "Airplane" => RType.Airplane,
        _ => RType.Item,
    };

    public static RType ParseRewardType(CoreID cid) => ParseRewardType(cid.Category);
}
