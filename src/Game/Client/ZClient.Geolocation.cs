using System.Text.Json;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Platform;

namespace Zentor.Game.Client;

public sealed partial class ZClient
{
    private const int _geoipLookupTimeout = 10;

    public sealed class IPAndGeolocationDataType
    {
        public string ip = "";
        public string country_code2 = "";
    }

    /// <summary>
    /// Gets the player's public address and country from a service, for the login. Does nothing when the settings name no service or the
    /// address is already known. A failure is only logged, and the login goes on without the address.
    /// </summary>
    public async Task LookupIPAndGeolocation(bool force)
    {
        ServerConfiguration settings = Settings;
        if (settings.GeolocationUrl.Length == 0 || !DeviceInfo.HasNetwork || (!force && SaveManager.GetString(ZDefine.KEY_IP).Length > 0))
            return;
        if (!Uri.TryCreate(settings.GeolocationUrl, UriKind.Absolute, out Uri? service)
            || (service.Scheme != Uri.UriSchemeHttps && !service.IsLoopback))
        {
            Core.Log.Error("ZClient.LookupIPAndGeolocation() needs an HTTPS address: whoever listens would learn the key.");
            return;
        }

        using var waiting = new NetworkConnecting.Waiting();
        try
        {
            // The address contains the key, so it must not be logged.
            using WebRequest request = WebRequest.Get(
                $"{settings.GeolocationUrl}/ipgeo?apiKey={Uri.EscapeDataString(settings.GeolocationKey)}&fields=country_code2&lang=en",
                timeLimit: TimeSpan.FromSeconds(_geoipLookupTimeout));
            switch (await request.Send(_restarted.Token))
            {
                case WebResult.Success:
                    IPAndGeolocationDataType found = FromJson<IPAndGeolocationDataType>(request.Text);
                    Core.Log.Info("ZClient.LookupIPAndGeolocation() success.");
                    SaveManager.SetString(ZDefine.KEY_IP, found.ip);
                    SaveManager.SetString(ZDefine.KEY_COUNTRYCODE, found.country_code2);
                    break;
                case WebResult.HttpError:
                    Core.Log.Error($"ZClient.LookupIPAndGeolocation() failed due to HTTP error. Code: {request.StatusCode}");
                    break;
                default:
                    Core.Log.Error(
                        $"ZClient.LookupIPAndGeolocation() failed due to either network error or timeout. Error message: {request.Error}");
                    break;
            }
        }
        catch (JsonException)
        {
            Core.Log.Error("ZClient.LookupIPAndGeolocation() failed due to parsing error.");
        }
    }
}
