using Zentor.Core;

namespace Zentor.Server.Login;

/// <summary>Whose sign-in elsewhere is believed.</summary>
public sealed class SocialIDs(ServerSettings settings)
{
    /// <summary>The id, or nothing when it isn't proved: then the request goes on as if it had named none.</summary>
    /// <param name="socialID">As a request names it.</param>
    /// <param name="json">From the head of the request.</param>
    public string Proved(string socialID, string json)
    {
        if (socialID.Length == 0 || settings.ProvesSocialID is not { } proves)
            return "";
        try
        {
            return proves(socialID, json) ? socialID : "";
        }
        catch (Exception error)
        {
            Log.Error(error, "A sign-in couldn't be proved");
            return "";
        }
    }
}
