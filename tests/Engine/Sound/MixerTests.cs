/*
 * Tests the shared Mixer.Main from outside: sources are started through Play on clips that Clip
 * builds in memory, then samples are pulled with Mix or time is passed with GameLoop.Step. The
 * buffers hold two floats a frame, so heard[i * 2] is one channel of frame i. Mixer.Main outlives
 * each test, which is why Dispose mixes once more after the loop has gone; voices left over would
 * spoil the counts of Playing and the sums of later tests.
 */
namespace Zentor.Engine.Tests;

public sealed class MixerTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose()
    {
        _loop.Dispose();
        Mixer.Main.Mix(new float[64]); // ends the stopped voices of other tests
    }

    [Fact]
    public void A_loop_has_no_seam()
    {
        // The buffer of 300 frames doesn't divide the clip's 1000, so the seams fall inside a
        // buffer: frame 1000 is number 100 of the fourth one, frame 2000 is number 200 of the
        // seventh.
        AudioSource source = Play(Clip(1000, i => i * 10), loops: true);
        var heard = new float[300 * 2];
        for (int at = 0; at < 3000; at += 300)
        {
            Mixer.Main.Mix(heard);
            for (int i = 0; i < 300; i++)
                Assert.Equal((at + i) % 1000 * 10 / 32768f, heard[i * 2], 1e-5f);
        }

        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void Volume_slides_and_groups_count_too()
    {
        AudioSource source = Play(Clip(44100, _ => 16384), loops: true);
        source.Group = new SoundGroup("test") { Volume = 0.5f };
        // The volumes change after Play. The clip's 16384 / 32768 = 0.5, times 0.5 for the source
        // and 0.5 for the group, must settle at 0.125 by the end of the second buffer.
        source.Volume = 0.5f;
        var heard = new float[400];
        Mixer.Main.Mix(heard);
        for (int i = 2; i < heard.Length; i += 2)
            Assert.InRange(heard[i - 2] - heard[i], 0, 0.01f); // a step would click
        Mixer.Main.Mix(heard);
        Assert.Equal(0.125f, heard[^1], 1e-4f);
        source.Mute = true;
        Mixer.Main.Mix(heard);
        Mixer.Main.Mix(heard);
        Assert.Equal(0, heard[^1]);
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void The_sea_comes_and_goes_gently_with_its_scene()
    {
        AudioSource sea = SceneObject.Create("sea").Add<AudioSource>();
        sea.Clip = Clip(44100, _ => 16384);
        sea.Loops = true;
        sea.FadesWithScene = true;
        // At 44100 frames a second and two floats a frame, 1470 floats last 1/60 s and 88200 last
        // one second.
        float[] picture = new float[1470], second = new float[88200];
        // Play isn't called here: switching the object on again starts the sound, now that its
        // clip and fade are set.
        sea.Object.SetActive(false);
        sea.Object.SetActive(true);
        Mixer.Main.Mix(picture);
        Assert.InRange(picture[^1], 0.01f, 0.1f);
        Mixer.Main.Mix(second);
        Assert.Equal(0.5f, second[^1], 1e-2f);
        sea.Object.SetActive(false);
        Mixer.Main.Mix(picture);
        Assert.InRange(picture[^1], 0.4f, 0.49f);
        Mixer.Main.Mix(second);
        Assert.Equal(0, Mixer.Main.Playing);
    }

    [Fact]
    public void Without_a_device_sounds_still_end_in_time_and_pauses_hold()
    {
        AudioSource asleep = Play(Clip(44100, _ => 100));
        _loop.Step(0.1);
        _loop.Step(60_000); // the computer's lid was closed
        Assert.False(asleep.IsPlaying);
        // The clips last 1 s, 0.1 s and 0.1 s. After 0.6 s the first still plays, after 1.2 s it
        // has ended; the paused one would have ended long before if its time had run.
        AudioSource once = Play(Clip(44100, _ => 100)),
            looping = Play(Clip(4410, _ => 100), loops: true), paused = Play(Clip(4410, _ => 100));
        paused.Pause();
        _loop.Step(0.6);
        Assert.True(once.IsPlaying);
        _loop.Step(0.6);
        Assert.False(once.IsPlaying);
        Assert.True(looping.IsPlaying);
        paused.Play();
        Assert.True(paused.IsPlaying);
        looping.Object.SetActive(false);
        _loop.Step(0.6);
        Assert.Equal(0, Mixer.Main.Playing);
    }

    [Fact]
    public void When_the_sound_server_has_gone_sounds_still_end()
    {
        AudioSource once = Play(Clip(44100, _ => 100));
        // One Mix and then none, as if the reader had stopped. The 30 steps make 3 s, more than
        // the clip's one second.
        Mixer.Main.IsHeard = true;
        Mixer.Main.Mix(new float[64]);
        for (int i = 0; i < 30; i++)
            _loop.Step(0.1);
        // Reset before the assertion, so that a failure doesn't leave the shared mixer marked as
        // heard.
        Mixer.Main.IsHeard = false;
        Assert.False(once.IsPlaying);
    }

    [Fact]
    public void A_paused_sound_can_be_stopped_and_played_again()
    {
        AudioSource source = Play(Clip(44100, _ => 16384), loops: true);
        var heard = new float[64];
        source.Pause();
        Mixer.Main.Mix(heard);
        source.Stop();
        Mixer.Main.Mix(heard);
        Assert.Equal(0, Mixer.Main.Playing);
        source.Play();
        Mixer.Main.Mix(heard);
        Assert.Equal(0.5f, heard[^1], 1e-4f);
    }

    [Fact]
    public void Too_many_sounds_leave_the_important_ones_audible()
    {
        // A lower number is more important. The two loops give 8192 / 32768 = 0.25 each, so 0.5
        // proves that both are still heard among the hundred silent ones of priority 128.
        Play(Clip(44100, _ => 8192), loops: true, priority: 0);
        AudioSource music = Play(Clip(44100, _ => 8192), loops: true, priority: 10);
        for (int i = 0; i < 100; i++)
            Play(Clip(44100, _ => 0), loops: true);
        var heard = new float[64];
        Mixer.Main.Mix(heard);
        Assert.Equal(0.5f, heard[^1], 1e-4f);
        Assert.True(music.IsPlaying);
        Play(Clip(44100, _ => 8192), loops: true); // of the others the newest is heard
        Mixer.Main.Mix(heard);
        Assert.Equal(0.75f, heard[^1], 1e-4f);
    }

    private static AudioSource Play(SoundClip clip, bool loops = false, int priority = 128)
    {
        AudioSource source = SceneObject.Create("sound").Add<AudioSource>();
        source.Clip = clip;
        source.Loops = loops;
        source.Priority = priority;
        source.Play();
        return source;
    }

    /// <summary>
    /// Writes a WAV file by hand: PCM, one channel, 44100 frames a second, 16 bits, hence 2 bytes a
    /// frame and 88200 a second. Samples must lie within the range of a short, or the cast changes
    /// them.
    /// </summary>
    private static SoundClip Clip(int frames, Func<int, int> sample)
    {
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF\0\0\0\0WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(44100);
        writer.Write(88200);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(frames * 2);
        for (int i = 0; i < frames; i++)
            writer.Write((short)sample(i));
        return new SoundClip("test", file.ToArray(), ".wav", frames / 44100f, false);
    }
}
