using Zentor.Engine.Desktop;
using Zentor.Game.Services;
using Zentor.Play;

namespace Zentor.Workbench.Driving;

/// <summary>Starts the real game with a player who has finished the tutorial. Servers and data are deleted at the end.</summary>
internal static class Visit
{
    /// <param name="shots">Where the script's pictures go.</param>
    /// <exception cref="CommandException">The game can't start, a step fails, or an error is logged.</exception>
    public static void Run(SessionSettings settings, string shots, Action<DriveScript> play)
    {
        string data = Directory.CreateTempSubdirectory("zentor-visit-").FullName;
        try
        {
            using var errors = new ErrorLog();
            using var around = new Surroundings();
            using (Session session = around.Start(settings with { Data = data, FirstTutorialStep = ZDefine.GUIDE_FINISHED_STEP }))
                play(new DriveScript(session.Window, session.Step, errors, shots) { Around = around });
            errors.Check();
        }
        catch (Exception error) when (error is WindowException or IOException
            or InvalidDataException or UnauthorizedAccessException or AssetBundleLoaderException)
        {
            throw new CommandException(error.Message);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }
}
