using Google.Protobuf.Collections;

namespace Zentor.Battle;

// Lists of design ids as arrays; an empty list gives the shared empty array.
public static partial class SerializeExtensions
{
    public static int[] ToInt32Array(this RepeatedField<long> idList) => [.. idList.Select(id => (int)id)];

    public static long[] ToInt64Array(this RepeatedField<long> idList) => [.. idList];
}
