using System.Buffers;
using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>
/// Converts files of version 1. They numbered players' objects from 1 up; the numbers become negative, since windows take
/// positive ones for "not there".
/// </summary>
internal static class FirstVersion
{
    /// <summary>Numbers in lists from this one on are objects. Smaller ones are ids of design rows.</summary>
    private const long FirstObject = Player.NumbersEach;

    /// <summary>Fields that hold the number of one object. Other fields hold times, which are as large.</summary>
    private static readonly HashSet<string> _references =
        [nameof(Account.SeasonID), nameof(Fleet.LeaderEquipment), nameof(Fleet.LeaderS1), nameof(Fleet.LeaderS2)];

    /// <summary>Within the transaction that raises the file's version.</summary>
    public static void Convert(StateFile file)
    {
        var buffer = new ArrayBufferWriter<byte>();
        foreach (long account in file.Query("SELECT DISTINCT Account FROM Objects", row => row.GetInt64(0)))
        {
            CoreObjectManager before = Players.NewStore(), after = Players.NewStore();
            List<(CoreID Id, byte[] Data)> objects = file.Query("SELECT Category, Number, Data FROM Objects WHERE Account = $0",
                row => (new CoreID(row.GetString(0), row.GetInt64(1)), row.GetFieldValue<byte[]>(2)), account);
            foreach ((_, byte[] data) in objects)
                MultiCoreObjectSync.Deserialize(new WireReader(before, data));
            file.Execute("DELETE FROM Objects WHERE Account = $0", account);
            foreach ((CoreID id, _) in objects)
                Players.Write(file, account, Copy(before.findCoreObject(id)!, after), buffer);
        }

        file.Execute("UPDATE Records SET Value = -Value WHERE Kind = $0", nameof(Record.Gacha));
    }

    private static CoreObject Copy(CoreObject item, CoreObjectManager store)
    {
        CoreObject copy = store.createCoreObject(Convert(item.ID));
        foreach (string name in store.getSchema(item.ID.Category)!.ElementsDesc.Keys)
        {
            CoreValue value = item.getAttribute(name);
            copy.setAttribute(name, value.ToCoreIDs() is { } list ? CoreValue.From([.. list.Select(Convert)])
                : _references.Contains(name) ? Convert(value.ToInt64())
                : value);
        }

        return copy;
    }

    private static CoreID Convert(CoreID id) => new(id.Category, Convert(id.ID));

    private static long Convert(long number) => number > FirstObject ? -number : number;
}
