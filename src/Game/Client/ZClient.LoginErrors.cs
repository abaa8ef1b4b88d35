using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Texts and message boxes for refused logins and for maintenance.
public sealed partial class ZClient
{
    /// <summary>Tells the player why the login was refused. Completed when the next attempt can start.</summary>
    private async Task ParseLoginError(IZentorNetworkResult result, CancellationToken restarted)
    {
        RESULT code = result.Result.ResponseCode;
        switch (code)
        {
            case RESULT.ERROR_SERVER_MAINTENANCE:
                await ShowMaintenanceHint(result, maintaining: true, restarted);
                ZUtility.RestartGame();
                throw new OperationCanceledException("the game restarts, and logs in anew");

            case RESULT.ERROR_CLIENT_OUTDATED:
                await Ask(
                    LocalizationManager.Get(ZDefine.LOCALIZATION_SYSTEM_NOTIFICATION_TITLE),
                    LocalizationManager.Get(ZDefine.LOCALIZATION_NETWORK_ERROR_CLIENT_OUT_OF_DATE),
                    MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Maintenance, restarted, () => Browser.Open(Settings.StoreUrl));
                break;

            case RESULT.ERROR_DUPLICATE_LOGIN when result is NetLoginAck login:
                string busy = GetErrorContent(code);
                await SetMessageBoxCountdown(seconds => Fill(busy, seconds), login.TTL, restarted);
                break;

            case RESULT.ERROR_WAITING_ACCOUNT_TRANSFER when result is NetLoginAck login:
                string waiting = GetErrorMessage(code), transfer = ZDataCache.MakePlain(login.TransferCode);
                await SetMessageBoxCountdown(seconds => Fill(waiting, transfer, seconds), login.TTL, restarted);
                break;

            default:
                await ShowError(GetErrorContent(code), restarted);
                break;
        }
    }

    /// <summary>Shows a box without buttons that counts down and closes after 0.</summary>
    private static async Task SetMessageBoxCountdown(Func<int, string> text, int duration, CancellationToken restarted)
    {
        MessageBox box = MessageBox.Instance!;
        _ = box.Show(
            LocalizationManager.Get(ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE), "",
            MessageBox.SelectionMode.No_Action, MessageBox.SpriteType.None, null);
        try
        {
            for (; duration >= 0; duration--)
            {
                box.SetMessage(text(duration));
                await Wait.Seconds(1, restarted);
            }
        }
        finally
        {
            await box.Hide();
        }
    }

    /// <param name="maintaining">True when the server refuses the login because of the maintenance.
    /// The player is told in any case then.</param>
    private async Task ShowMaintenanceHint(IZentorNetworkResult result, bool maintaining, CancellationToken restarted)
    {
        JsonObject? times = ReadObject(result.Result.JsonData);
        long notice = Seconds("Maintenance_Notice"), start = Seconds("Maintenance_Start"), end = Seconds("Maintenance_End");
        if (start == -1 || end == -1)
        {
            if (maintaining)
                await ShowError(GetErrorContent(result.Result.ResponseCode), restarted);
        }
        else if (maintaining)
        {
            await ShowMaintenance(ZDefine.LOCALIZATION_SYSTEM_MAINTENANCE_EXECUTING, start, end, restarted);
        }
        else if (notice <= ServerTime && ServerTime <= end)
        {
            await ShowMaintenance(ZDefine.LOCALIZATION_SYSTEM_MAINTENANCE_ANNOUNCE, start, end, restarted);
        }

        // -1 for a value that can't be read: the player can still be told about the maintenance, only without its times.
        long Seconds(string key) => times?[key] is JsonValue value && value.TryGetValue(out int seconds) ? seconds : -1;
    }

    private static Task ShowMaintenance(long message, long start, long end, CancellationToken restarted) => Ask(
        LocalizationManager.Get(ZDefine.LOCALIZATION_SYSTEM_NOTIFICATION_TITLE),
        Fill(LocalizationManager.Get(message), $"{LocalDate(start)} ~ {LocalDate(end)}"),
        MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Maintenance, restarted);

    private static string LocalDate(long seconds) => GetDateString(DateTimeOffset.FromUnixTimeSeconds(seconds).LocalDateTime);

    private static string GetDateString(DateTime date) => date.ToString("yyyy/MM/dd tt hh:mm", CultureInfo.InvariantCulture);

    private static JsonObject? ReadObject(string json)
    {
        try
        {
            return json.Length == 0 ? null : JsonNode.Parse(json) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
