/*
 * Checks music and sound effects by looking at the audio sources of a headless game and, where
 * loudness itself matters, at samples mixed on the spot. AudioManager is static, so its volumes
 * and clips outlast a test, and the constructor and Dispose both put the volumes back to full.
 * Fades and short effects take game time, which is why most tests wait half a second before they
 * check how one has ended.
 */
using Zentor.Game.Ui;

namespace Zentor.Game.Tests.Ui;

public sealed class AudioManagerTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so a game exists by the time the
    /// volumes are set.
    /// </summary>
    private readonly HeadlessGame _game = new();

    public AudioManagerTests()
    {
        FullVolume(); // saved volumes are read once: another test's may still be in force
        AudioManager.CleanUp(); // and so may its clips
    }

    public void Dispose()
    {
        FullVolume();
        _game.Dispose();
    }

    private static void FullVolume()
    {
        AudioManager.SetSEVolume(1);
        AudioManager.SetBGMVolume(1);
    }

    /// <summary>
    /// A snapshot: a source that starts or stops later doesn't change the returned array, so call
    /// it again after each wait.
    /// </summary>
    private static AudioSource[] Playing() => [.. HeadlessGame.Sounds.Where(source => source.IsPlaying)];

    [Fact]
    public void One_piece_fades_into_the_next_and_outlives_its_scene()
    {
        _game.Do(() => AudioManager.PlayMusic("Lobby_BGM"));
        // Lets the fade-in finish, after which the volume has reached 1.
        _game.Wait(0.5);
        AudioSource lobby = Assert.Single(Playing());
        Assert.Equal((1f, true), (lobby.Volume, lobby.Loops));
        // Kept for later, when the piece is asked for by this name instead of the one first given.
        string name = AudioManager.CurrentBGM;

        _game.Do(() => AudioManager.PlayMusic("Lobby_BGM")); // goes on untouched
        _game.Do(() => Scenes.Unload(Scenes.Active));
        Assert.Same(lobby, Assert.Single(Playing()));

        // With null for the source, the current music is faded. Its source stays usable: asking
        // for the same piece again brings this very source back to full volume.
        _game.Do(() => AudioManager.FadeOutMusic(null, isSubChannel: false));
        _game.Wait(0.5);
        Assert.Equal(0, lobby.Volume);
        _game.Do(() => AudioManager.PlayMusic("Lobby_BGM"));
        _game.Wait(0.5);
        Assert.Equal(1, lobby.Volume);

        _game.Do(() => AudioManager.PlayMusic("boss"));
        // In the middle of the crossfade both pieces are playing; 0.4 seconds later the old one
        // has stopped.
        _game.Wait(0.1);
        Assert.Equal(2, Playing().Length);
        _game.Wait(0.4);
        Assert.Equal("boss", Assert.Single(Playing()).Clip!.Name);

        _game.Do(() => AudioManager.PlayMusic(name)); // by the name that was stored before
        _game.Wait(0.5);
        // The old source may have lost its clip by now, in which case the clip is looked up by
        // name.
        Assert.Same(lobby.Clip ?? AudioManager.GetAudioClip(name), Assert.Single(Playing()).Clip);
        _game.Do(() => AudioManager.StopMusic());
        _game.Wait(0.5);
        Assert.Empty(Playing());
        Assert.Equal("", AudioManager.CurrentBGM);
    }

    [Fact]
    public void Music_begins_without_a_crack()
    {
        _game.Do(() => AudioManager.PlayMusic("battle"));
        var samples = new float[1470];
        // Mixed with no wait in between, so these are the first samples of the piece. Starting at
        // full volume would show up here as a jump above 0.01.
        Mixer.Main.Mix(samples);
        Assert.InRange(samples.Max(MathF.Abs), 0, 0.01f);
    }

    [Theory]
    [InlineData(1.7f, 1f)]
    [InlineData(0.4f, 0.4f)]
    [InlineData(-0.2f, null)] // silent: no source is created
    public void Effects_are_as_loud_as_the_player_wants_and_go_by_themselves(float volume, float? heard)
    {
        // Values outside 0 to 1 are clamped, both in what is heard and in what is saved: 1.7
        // becomes 1 and -0.2 becomes 0.
        AudioManager.SetSEVolume(volume);
        int objects = _game.LiveObjects;
        AudioSource? tap = _game.Start(() => AudioManager.PlaySound("tap"));
        // The product of source and group volume counts, whichever of them carries the setting.
        // Without a source it is null.
        Assert.Equal(heard, tap?.Volume * tap?.Group!.Volume);
        _game.Wait(0.5);
        Assert.Equal(objects, _game.LiveObjects);
        Assert.Equal(Math.Clamp(volume, 0, 1), SaveManager.GetFloat(Defines.SAVE_SE_VOLUMN));
    }

    [Fact]
    public void An_effect_that_is_faded_out_goes_by_itself_too()
    {
        int objects = _game.LiveObjects;
        _game.Do(() => AudioManager.FadeOutMusic(AudioManager.PlaySound("tap")!, null));
        _game.Wait(0.5);
        Assert.Equal(objects, _game.LiveObjects);
    }

    [Fact]
    public void An_effect_is_heard_to_its_end_when_the_scene_falls_asleep()
    {
        AudioSource opening = _game.Start(() => AudioManager.PlaySound("panel-open"))!;
        // Works on a copy of the roots, so that switching them off can't disturb the loop.
        foreach (SceneObject root in Scenes.Active.Roots.ToArray())
            root.SetActive(false);
        Assert.True(opening.IsPlaying);
    }

    [Fact]
    public void Who_silences_effects_hears_no_sea_and_no_alarm_either()
    {
        // This source is set up by hand and not by PlaySound, so muting has to reach it through
        // its sound group.
        var sea = SceneObject.Create("Sea").Add<AudioSource>();
        sea.Clip = AudioManager.GetAudioClip("sea");
        sea.Group = SoundGroup.Effects;
        sea.Play();
        Assert.NotEqual(0, Loudest());
        AudioManager.SetSEMute(true);
        // Mixing moves the sound on, so this call uses up the fade and the next one meets silence.
        Loudest(); // it fades
        Assert.Equal(0, Loudest());
        AudioManager.SetSEMute(false);
        Assert.NotEqual(0, Loudest());

        static float Loudest()
        {
            var samples = new float[8820];
            Mixer.Main.Mix(samples);
            return samples.Max(MathF.Abs);
        }
    }

    [Fact]
    public void A_button_that_hides_itself_is_heard()
    {
        SceneObject button =
            _game.Start(() => new Template("t", "<Button size=\"90\"><With.PlaySound sound=\"sound/tap\"/></Button>").Instantiate());
        // The button goes inactive during its own click, and the sound must go on playing all the
        // same.
        button.Get<UIButton>()!.Click.Add(() => button.SetActive(false));
        _game.Do(() => Pointers.HandClick(button, new PointerEvent()));
        Assert.Equal("tap", Assert.Single(Playing()).Clip!.Name);
    }

    [Fact]
    public void Aircraft_that_arrive_together_are_no_louder_than_one()
    {
        var arrival = new Timeline("arrival", """<Timeline><PlaySound clip="sound/flyby"/></Timeline>""");
        // All five timelines start within one call, and their five requests for the same clip must
        // leave a single playing source.
        _game.Do(() =>
        {
            for (int i = 0; i < 5; i++)
                SceneObject.Create("Aircraft").Add<TimelineDirector>().Play(arrival);
        });
        _game.Wait(0.1);
        Assert.Equal("flyby", Assert.Single(Playing()).Clip!.Name);
    }
}
