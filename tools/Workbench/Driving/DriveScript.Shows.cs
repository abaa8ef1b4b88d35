/*
 * Plays the arena's and contest's animations, and the battle's camera shake, with values from the
 * script instead of earned ones. The words of the step select the show by pattern. Some shows run
 * on the window that is already on top and fail if it is another one; the rest open their own
 * window and start in it. Numbers are clamped to a range before they reach the animation.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows;

namespace Zentor.Workbench.Driving;

// Shows that players have to earn, played at once. What the player has, and has seen, stays as it is.
public sealed partial class DriveScript
{
    /// <summary>
    /// The highest rank that "wing" accepts, and the one with which "place" is shown.
    /// </summary>
    private const int WorldWing = 9;

    /// <summary>
    /// Looked up at each use, since the page belongs to whichever window is on top at that moment.
    /// </summary>
    private static UIPVPGroupRankingPage ArenaPage =>
        Top?.Object.GetBelow<UIPVPGroupRankingPage>() ?? throw new CommandException("the arena's page isn't on top");

    private static UIGenericWindow? Top => UIWindowManager.Instance?.TopWindow;

    private void Show(string rest)
    {
        switch (rest.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            case ["stars", ("full" or "half") and var size]:
                ArenaPage.TestingPlayStarAnimation(size == "full");
                break;
            case ["stars", var from, var to]:
                // Isn't waited for: the script goes on while the stars still move, so that it can
                // take pictures of them.
                ArenaPage.TestingPlayNewGainedStar(Stars(from), Stars(to)).Forget();
                break;
            case ["wing", var from, var to]:
                ZUtility.Open<UIPVPRankingUpWindow>(window => window.PlayPVPGroupRankingUp(Wing(from), Wing(to)));
                break;
            case ["place", var place]:
                // Clamped while still a long, so that a huge place ends at int.MaxValue instead of
                // wrapping round in the cast.
                ZUtility.Open<UIPVPRankingUpWindow>(window =>
                    window.PlayWorldRankingUp(WorldWing, (int)Math.Clamp(Number(place, "a place"), 1, int.MaxValue)));
                break;
            case ["season"]:
                // The new season is shown for the board of the open contest window, so that window
                // has to be on top first.
                long board = (Top as UIRankingWindow ?? throw new CommandException("the contest's window isn't on top")).LeaderBoardID;
                ZUtility.Open<UIRankingNewSeasonWindow>(window => window.PlayNewSeason(board, 1));
                break;
            case ["shake"]:
                (_battle.Battle ?? throw new CommandException("there is no battle")).CameraBehaviour.Shake();
                break;
            default:
                throw new CommandException("show stars 3 9, stars full, stars half, wing 2 5, place 50, season or shake");
        }

        static int Stars(string count) => (int)Math.Clamp(Number(count, "a count of stars"), 0, 20);
        // "wing 0 12" thus plays from 1 to 9.
        static int Wing(string rank) => (int)Math.Clamp(Number(rank, "a rank"), 1, WorldWing);
    }
}
