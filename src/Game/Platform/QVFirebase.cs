using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Platform;

/// <summary>Holds the token for push messages, which desktops don't have, and creates and checks invitations.</summary>
public sealed class QVFirebase : Component
{
    private static readonly string[] _mandatory = ["iv", "sp", "ts", "v"];

    /// <summary>How an invitation is sent.</summary>
    public enum InviteMethodType
    {
        Manual = 0,
        Facebook = 1,
        LINE = 2,
        WeChat = 3,
    }

    public delegate void DelegateOnLink();

    /// <summary>Raised when a player has come through a valid invitation.</summary>
    public event DelegateOnLink? OnInvitationLinkEvent;

    public static QVFirebase? Instance { get; private set; }

    public InvitationConfiguration Settings { get; set; } = Configuration.ResolveConfiguration<InvitationConfiguration>()
        ?? new InvitationConfiguration();

    /// <summary>The push token; empty while there is none.</summary>
    public string notificationToken { get; private set; } = "";

    /// <summary>The last invitation that was created.</summary>
    public string shortLink { get; set; } = "";

    /// <summary>The link of an invitation; empty while a setting is missing.</summary>
    public string GetInvitationUri(long accountID, InviteMethodType method)
    {
        string[] needed =
        [
            Settings.firebaseAppDomain, Settings.androidPackegeName, Settings.iosBundleId,
            Settings.iosAppStoreId, Settings.socialMediaImageUrl,
        ];
        if (needed.Contains(""))
            return "";
        string id = accountID.ToString(CultureInfo.InvariantCulture), how = method.ToString().ToLowerInvariant();
        string time = DateTimeOffset.UtcNow.ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        string invitation = $"https://{Settings.invitationHost}/?iv_{id}_sp_{how}_ts_{time}_v_{ComputeSaltedSha256Hash(id + how + time)}";
        string link = $"{Settings.firebaseAppDomain}/?link={Uri.EscapeDataString(invitation)}&apn={Settings.androidPackegeName}"
            + $"&ibi={Settings.iosBundleId}&isi={Settings.iosAppStoreId}&si={Uri.EscapeDataString(Settings.socialMediaImageUrl)}"
            + $"&st={Uri.EscapeDataString(LocalizationManager.Get(Settings.socialMediaTitleStringId))}";
        if (Settings.desktopForwardUrl.Length > 0)
            link += $"&dfl={Settings.desktopForwardUrl}";
        Log.Info($"[SDK] Generated Raw Dynamic Link: {link}");
        return link;
    }

    /// <summary>Creates an invitation in <see cref="shortLink"/>. The link stays long when no service shortens it.</summary>
    public async Task GetShortInvitationUri(long accountID, InviteMethodType method)
    {
        shortLink = GetInvitationUri(accountID, method);
        if (shortLink.Length == 0 || Settings.firebaseApiKey.Length == 0
            || !Uri.TryCreate(Settings.shortLinkService, UriKind.Absolute, out Uri? service)
            || (service.Scheme != Uri.UriSchemeHttps && !service.IsLoopback)) // without encryption the key could be read on the way
        {
            return;
        }

        // The address contains the key, so it must not be logged.
        using WebRequest request = WebRequest.Post(
            $"{Settings.shortLinkService}/v1/shortLinks?key={Uri.EscapeDataString(Settings.firebaseApiKey)}",
            JsonSerializer.Serialize(new { longDynamicLink = shortLink, suffix = new { option = "UNGUESSABLE" } }));
        await request.Send(Destroyed);
        if (request.Result != WebResult.Success || request.StatusCode != 200)
            Log.Warning($"[SDK] Unable to generate short dynamic links. isError={request.Result == WebResult.NetworkError}, responseCode={request.StatusCode}");
        else if (ReadShortLink(request.Text) is { Length: > 0 } made)
            shortLink = made;
        else
            Log.Warning("[SDK] There is no shortLink content in short dynamic links http response.");
    }

    public string ComputeSaltedSha256Hash(string text) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Settings.hashPrefix + text + Settings.hashSuffix)));

    /// <summary>Called when this installation has got a push token. The lobby and <see cref="QVAppsFlyer"/> are told of it.</summary>
    public void OnTokenReceived(string token)
    {
        Log.Info("[SDK] Received Registration Token"); // not the token itself: whoever has it can send messages
        notificationToken = token;
    }

    /// <summary>Called for each push message. The game does nothing with them.</summary>
    public void OnMessageReceived(string sender) => Log.Info($"[SDK] Received a new message from: {sender}");

    /// <summary>Called when a player has come through a link.</summary>
    public void OnDynamicLink(Uri link)
    {
        Log.Info($"[SDK] ====> Received Dynamic Link: {link}");
        if (link.Scheme != Uri.UriSchemeHttps)
        {
            Log.Warning($"[SDK] Ignore unrecognized scheme of received dynamic link: {link.Scheme}");
            return;
        }

        if (link.Host != Settings.invitationHost)
            return;
        Dictionary<string, string> parts = Parse(link.Query);
        if (!_mandatory.All(parts.ContainsKey))
            Log.Error("[SDK] Missing mandatory parameter(s) in invitation dynamic links.");
        else if (ComputeSaltedSha256Hash(parts["iv"] + parts["sp"] + parts["ts"]) != parts["v"])
            Log.Error("[SDK] Checksum mismatch in invitation dynamic links.");
        else
            OnInvitationLinkEvent?.Invoke();
    }

    protected override void OnStart() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this)
            Instance = null;
    }

    private static string? ReadShortLink(string json)
    {
        try
        {
            return JsonNode.Parse(json) is JsonObject answer && answer["shortLink"] is JsonValue link && link.TryGetValue(out string? text)
                ? text : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Reads "?iv_5_sp_line": keys and values alternate. If a key is repeated, its first value counts.</summary>
    private static Dictionary<string, string> Parse(string query)
    {
        var found = new Dictionary<string, string>();
        string[] pieces = query.Split('?', '_');
        for (int i = 0; i + 1 < pieces.Length; i++)
            if (pieces[i].Length > 0 && found.TryAdd(pieces[i], pieces[i + 1]))
                i++;
        return found;
    }
}
