using Zentor.Core;

namespace Zentor.Server.Login;

/// <summary>Checks the ids of sign-ins elsewhere.</summary>
public sealed class SocialIDs(ServerSettings settings)
{
    /// <summary>The id if it is proved, else an empty text: the request is then served as if it had none.</summary>
    /// <param name="socialID">The id in the request.</param>
    /// <param name="json">The JSON in the request's head.</param>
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
