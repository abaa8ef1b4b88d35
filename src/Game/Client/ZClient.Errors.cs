/*
 * Turns refusal codes into localised text and shows it in the game's message box. ParseError has
 * GetErrorContent put the code's number above the words from GetErrorMessage, and passes the
 * result through ShowError to Ask. Ask waits for the player's choice or for the restart token,
 * whose cancellation reaches the caller as an exception.
 */
using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Texts and message boxes for refused requests.
public sealed partial class ZClient
{
    /// <summary>Shows the text for a refusal and waits until the player closes the box. Codes below 0 aren't shown.</summary>
    public Task ParseError(IZentorNetworkResult result) => ParseError(result.Result.ResponseCode, _restarted.Token);

    /// <summary>
    /// The text's id is errorStringStart plus the code: with a start of 5000, code 12 looks up
    /// 5012. A result that is just the id in digits counts as missing, and the text at the start
    /// itself takes its place.
    /// </summary>
    public string GetErrorMessage(RESULT errorCode)
    {
        long start = Configuration.ResolveConfiguration<GameConfiguration>()!.errorStringStart;
        long id = start + (int)errorCode;
        string text = LocalizationManager.Get(id);
        return text == id.ToString(CultureInfo.InvariantCulture) ? LocalizationManager.Get(start) : text;
    }

    public string GetErrorContent(RESULT errorCode) =>
        GetErrorContent(((int)errorCode).ToString(CultureInfo.InvariantCulture), GetErrorMessage(errorCode));

    public string GetErrorContent(string errorCode, string? errorMsg)
    {
        string head = Fill(LocalizationManager.Get(ZDefine.LOCALIZATION_NETWORK_ERROR_CONTENT), errorCode);
        return string.IsNullOrEmpty(errorMsg) ? head : $"{head}\n\n{errorMsg}";
    }

    private async Task ParseError(RESULT code, CancellationToken restarted)
    {
        if (code < 0)
            return;
        await ShowError(GetErrorContent(code), restarted);
        if (code != RESULT.ERROR_NID_NOPAIR)
            return;
        // Closing the box isn't enough for this code: the game restarts, and the exception keeps
        // the caller from going on.
        ZUtility.RestartGame();
        throw new ArgumentException($"[ZClient] Stopped by Error: {code}");
    }

    private static string Fill(string text, params ReadOnlySpan<object?> values) =>
        string.Format(CultureInfo.InvariantCulture, text, values);

    private static Task ShowError(string message, CancellationToken restarted) => Ask(
        LocalizationManager.Get(ZDefine.LOCALIZATION_NETWORK_ERROR_TITLE), message,
        MessageBox.SelectionMode.Confirm, MessageBox.SpriteType.Warning, restarted);

    /// <summary>Shows the game's message box. A restart closes it.</summary>
    private static async Task<MessageBox.UserSelection> Ask(
        string title, string message, MessageBox.SelectionMode mode,
        MessageBox.SpriteType icon, CancellationToken restarted, Action? confirmed = null)
    {
        MessageBox box = MessageBox.Instance!;
        try
        {
            // WaitAsync ends only the waiting and leaves the box open, so the catch has to hide
            // it.
            return await box.Show(title, message, mode, icon, confirmed).WaitAsync(restarted);
        }
        catch (OperationCanceledException) when (!box.IsDestroyed)
        {
            box.Hide().Forget();
            throw;
        }
    }
}
