/*
 * Tests how films are played: the callback at the end comes exactly once, whether a film runs out,
 * is broken off or can't be played. Music falls silent for a film and the same piece returns
 * afterwards.
 */
using Zentor.Game.Platform;

namespace Zentor.Windows.Tests.Films;

public sealed class VideoTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    /// <summary>
    /// A count instead of a flag, so that a second call would be noticed.
    /// </summary>
    private int _ended;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_film_ends_by_itself_or_with_Escape_and_the_music_returns(bool escape)
    {
        _game.Do(() => AudioManager.PlayMusic("lobby"));
        string before = AudioManager.CurrentBGM;
        Assert.NotEmpty(before);
        Template film = Assets.Find<Template>("films/last-ferry")!;
        _game.Run(() => VideoManager.Instance!.Play(film, () => _ended++));
        Assert.True(VideoManager.IsPlaying);
        Assert.Equal("", AudioManager.CurrentBGM);

        // Twelve seconds would outlast the film, which ends within the 11 that follow once the
        // focus is back; so time without focus doesn't count.
        Device.TellFocus(false);
        _game.Wait(12); // the film stops while the game has no focus
        Assert.Equal(0, _ended);
        Device.TellFocus(true);

        if (escape)
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
        _game.Wait(escape ? 1 : 11);
        Assert.Equal((1, false, before), (_ended, VideoManager.IsPlaying, AudioManager.CurrentBGM));
    }

    [Fact]
    public void A_restart_ends_the_film()
    {
        Template film = Assets.Find<Template>("films/last-ferry")!;
        _game.Run(() => VideoManager.Instance!.Play(film, () => _ended++));
        _game.Do(() => new ZentorEventArgs(EGameEvent.GAME_RESTART).SendEvent());
        Assert.Equal((1, false), (_ended, VideoManager.IsPlaying));
    }

    [Fact]
    public void What_is_no_film_counts_as_seen()
    {
        // A panel without a film calls back all the same, so nobody is left waiting, and the error
        // names the template.
        _game.Run(() => VideoManager.Instance!.Play(new Template("wrong", "<Panel/>"), () => _ended++));
        Assert.Equal((1, false), (_ended, VideoManager.IsPlaying));
        Assert.Contains("wrong", Assert.Single(_game.Errors));
    }
}
