using System.Text.Json.Nodes;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Platform;

public sealed partial class QVAnalytics
{
    public enum LevelUpSourceType
    {
        Missions,
        TrainingCenter,
    }

    /// <param name="pilot">Its serial number.</param>
    public static void LogWingmanLevelUp(long pilot, LevelUpSourceType source)
    {
        if (ZClient.Account?.WingmanBackpack?.Any(id => id.ID == pilot) != true || WingmanEntity.Resolve(pilot) is not { } entity)
            return;
        var parameters = new JsonObject();
        AddPlayer(parameters);
        parameters["wingmanName"] = LocalizationManager.Get(ZentorDocument.Instance?.Wingmen.GetValueOrDefault(entity.Template)?.Name ?? 0, "en_us");
        parameters["wingmanLevel"] = entity.Lv;
        parameters["sourceType"] = source.ToString();
        Record("wingmanLevelUp", parameters);
    }
}
