/*
 * Drives a chapter by script; the workbench's exit code decides the result.
 */
namespace Zentor.Journeys.Tests;

public sealed class ChapterTests
{
    [Fact]
    public void A_chapter_is_flown_to_its_boss_who_asks_for_the_password()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("chapter");
    }
}
