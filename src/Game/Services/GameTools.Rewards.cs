/*
 * Sorts a reward by its object's category; a category other than wingman or airplane, null
 * included, counts as an item instead of failing.
 */
using Zentor.Networking;

namespace Zentor.Game.Services;

public static partial class GameTools
{
    /// <param name="category">Category of the object that was given.</param>
    public static RType ParseRewardType(string category) => category switch
    {
        ZDefine.CORE_OBJECT_CATEGORY_WINGMAN => RType.Wingman,
        ZDefine.CORE_OBJECT_CATEGORY_AIRPLANE => RType.Airplane,
        _ => RType.Item,
    };

    public static RType ParseRewardType(CoreID cid) => ParseRewardType(cid.Category);
}
