using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Before a server makes a new account: it may know a code that it has refused before, or one for another address.
public sealed partial class ZClient
{
    private const long Yes = 810001034, No = 810011018;

    /// <summary>As many addresses as the notice has room for.</summary>
    private const int MostChoices = 8;

    /// <summary>As many letters of an address as a button has room for. A long name is known by its beginning.</summary>
    private const int LongestAddress = 22;

    /// <summary>Seconds after a refused choice. The player sees that it was tried, and a double click doesn't choose twice.</summary>
    private const double Pause = 1;

    /// <summary>Looks for a code that leads back to the player's account. False when there is none, or the player wants none.</summary>
    private static async Task<bool> FindEarlierCode(LoginServer server, CancellationToken restarted)
    {
        // A server that ran with another players' file for a while knows a code again. Also the one that was refused last: since then the
        // game may have ended, and the right file come back. Also after signing out: that was from an account in the other file.
        if (await TakeUpAny(DeviceCode.Unknown))
            return true;

        // Also after signing out: so whoever has said no by mistake is asked once more.
        List<IGrouping<string, string>> elsewhere = [.. DeviceCode.Elsewhere];
        while (elsewhere.Count > 0 && await AskForAddress(elsewhere.Take(MostChoices), restarted) is { } chosen)
        {
            if (await TakeUpAny(chosen))
                return true;
            elsewhere.RemoveAll(known => !known.Except(chosen).Any());
            await Wait.RealSeconds(Pause, restarted);
        }

        return false;

        async Task<bool> TakeUpAny(IEnumerable<string> codes)
        {
            foreach (string code in codes)
            {
                // After any other failure, such as a maintenance, the code may still be the right one: the login goes on with it.
                if ((await MemberLogin(server, code, restarted)).Result.ResponseCode == RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL)
                    continue;
                DeviceCode.TakeUp(code);
                return true;
            }

            return false;
        }
    }

    /// <summary>Asks the player whether the present server had another address before. Null for no.</summary>
    private static async Task<IGrouping<string, string>?> AskForAddress(
        IEnumerable<IGrouping<string, string>> known, CancellationToken restarted)
    {
        IGrouping<string, string>? chosen = null;
        string yes = LocalizationManager.Get(Yes);
        await Scenes.FindComponent<ModuleCoordinator>()!.ShowFailure(new StartException(StartException.KnownToServer, "", choices:
        [
            (LocalizationManager.Get(No), static () => { }),
            .. known.Select(codes => (codes.Key.Length > 0 ? $"{yes} ({Shorten(codes.Key)})" : yes, (Action)(() => chosen = codes))),
        ])).WaitAsync(restarted);
        return chosen;

        static string Shorten(string address) => address.Length > LongestAddress ? $"{address[..LongestAddress]}…" : address;
    }
}
